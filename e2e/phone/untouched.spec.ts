import { checks } from '../../phone/checks/all';
import { chromium } from '../../tools/chromium.mjs';
import { expect, test } from './test';

test.use({
  launchOptions: {
    executablePath: chromium(),
    args: ['--autoplay-policy=document-user-activation-required'],
  },
});

// Whatever a run asks of a page counts as a touch, so the second part begins by itself on a page of its own.
for (const { name, see } of checks.filter(({ untouched }) => untouched))
  test(name, async ({ page, context, openPhone }) => {
    await openPhone(page);
    await page.evaluate((name) => window.runCheck(name, 0, undefined), name);
    await page.close();
    const untouched = await context.newPage();
    const result = new Promise((resolve) => void untouched.exposeFunction('checkEnded', resolve));
    await openPhone(untouched, { check: name });
    expect(await result).toEqual(see);
  });
