/*
 * Runs the checks not marked as untouched as one test apiece, and compares what the last part
 * returned with the expected value.
 */
import { checks } from '../../phone/checks/all';
import { expect, ready, test } from './test';

for (const { name, parts, see } of checks.filter(({ untouched }) => !untouched))
  test(name, async ({ page, context, openPhone }) => {
    await context.addCookies([{ name: 'session', value: 'secret', domain: 'localhost', path: '/' }]);
    await openPhone(page);
    let result: unknown;
    for (const part of parts.keys()) {
      if (part) {
        // The reload drops what the page held in memory, so the result is handed on from here.
        await page.reload();
        await ready(page);
      }
      result = await page.evaluate(([name, part, before]) => window.runCheck(name, part, before), [
        name,
        part,
        result,
      ] as const);
    }
    expect(result).toEqual(see);
  });
