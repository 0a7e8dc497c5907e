/*
 * Tries the app's controls by themselves on a gallery page, without sign-in or catalog. It covers
 * three things: how texts with markup are cleaned before they are shown, how a form is filled and
 * sent by keyboard, and how a search is cancelled. The gallery is loaded anew before each test, so
 * none sees what another has typed.
 */
import { expect, test } from '@playwright/test';

test.use({ locale: 'de-DE' });
test.beforeEach(({ page }) => page.goto('/app/ui/gallery/gallery.html'));

/**
 * Pairs of what is typed and the exact markup that may be left of it. Formatting stays, but loses
 * its attributes; a link keeps its text even when its address is dropped.
 */
const hostile: readonly [text: string, shown: string][] = [
  ['<script>document.title="x"</script>Nebel', 'Nebel'],
  ['<img src="/loaded" onerror="document.title=\'x\'">Nebel', 'Nebel'],
  ['<svg><a xlink:href="javascript:alert(1)"><text>Nebel</text></a></svg>', ''],
  ['<b style="position:fixed" onclick="x()" id="app" class="notice">Nebel</b>', '<b>Nebel</b>'],
  ['<a href=" java\nscript:document.title=1">Nebel</a>', '<a>Nebel</a>'],
  ['<a href="data:text/html,x" target="_top">Nebel</a>', '<a>Nebel</a>'],
  ['<a class="metadata-link evil" href="/x">Nebel</a>', '<a class="metadata-link" href="/x">Nebel</a>'],
  ['<a href="mailto:a@b.test">a</a><h2>b</h2><br>', '<a href="mailto:a@b.test">a</a><h2>b</h2><br>'],
  ['<iframe src="/loaded"></iframe><form action="/x"><input autofocus></form>', ''],
];

test('of the texts of the store only formatting and harmless links are shown', async ({ page }) => {
  const requests: string[] = [];
  const title = await page.title();
  // Both labels show the text of the box: the first as markup, the last letter for letter.
  const [box, labels] = [page.getByRole('textbox').first(), page.locator('#markup .label')];
  await expect(labels).toHaveCount(2);
  // Listens only from here on, so the page's own loading does not count. A request after this
  // would come from one of the texts, such as an image that was fetched before it was removed.
  page.on('request', (request) => requests.push(request.url()));
  for (const [text, shown] of hostile) {
    await box.fill(text);
    expect(await labels.first().innerHTML(), text).toBe(shown);
    expect(await labels.last().textContent()).toBe(text);
  }
  expect(requests).toEqual([]);
  expect(await page.title()).toBe(title);
});

test('the keyboard fills a form and sends it once', async ({ page }) => {
  const form = page.locator('form');
  const email = form.getByRole('textbox', { name: 'E-Mail-Adresse' });
  const sent = form.locator('output');
  await expect(email).toBeFocused();
  // The field has the focus from the start, but that must not have scrolled the gallery down to
  // it.
  expect(await page.evaluate(() => scrollY)).toBe(0);

  await page.keyboard.press('Enter');
  // Enter in an empty field sends nothing; the output counts what was sent.
  await expect(sent).toBeEmpty();
  // An umlaut and a space at the end must not keep the address from being sent.
  await page.keyboard.type('hörbuch@mara.test ');
  await page.keyboard.press('Enter');
  await expect(sent).toHaveText('1');
  await form.getByRole('button', { name: 'Anmelden' }).click();
  await expect(sent).toHaveText('2');

  await form.getByRole('button', { name: 'Text löschen' }).click();
  await expect(email).toBeFocused();
  await expect(email).toHaveValue('');
});

test('a search can be cancelled by tap and by keyboard', async ({ page }) => {
  const search = page.getByRole('search').first();
  const field = search.getByRole('textbox');
  const cancel = search.getByRole('button', { name: 'Abbrechen' });
  // The button exists only while the search is in use, so its absence is checked before and after.
  await expect(cancel).toHaveCount(0);
  await field.click();
  await cancel.click();
  await expect(field).not.toBeFocused();
  await expect(cancel).toHaveCount(0);

  await field.pressSequentially('Tang');
  await page.keyboard.press('Tab');
  await expect(cancel).toBeFocused();
  await page.keyboard.press('Enter');
  await expect(field).toHaveValue('');
});
