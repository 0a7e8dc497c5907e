/*
 * Redeems gift cards in the account section, from typing the code to the finished book in the
 * library. Cards that are refused come first, then one that offers a choice of books. The same
 * locators serve throughout, as they are looked up anew at each use.
 */
import { button, enter, openSettings } from './listener';
import { expect, openSection, savedFile, test } from './shop';

test.use({ locale: 'de-DE' });

test('a gift card gives the chosen book, which is in the library a moment later', async ({ page, shop }) => {
  await enter(page);
  await openSettings(page);
  await button(page, 'Tokavel freischalten').click();
  const code = page.getByRole('textbox');
  const check = button(page, 'Tokavel-Code prüfen');

  // a phone's keyboard writes the whole word anew with each letter, in small ones too
  const keyboard = await page.context().newCDPSession(page);
  for (const text of ['k', 'ka', 'kar'])
    await keyboard.send('Input.imeSetComposition', {
      text,
      selectionStart: text.length,
      selectionEnd: text.length,
    });
  // This commits the composed word. The field must end up with the three letters once, in
  // capitals, and not with the pieces of each step.
  await keyboard.send('Input.insertText', { text: 'kar' });
  await expect(code).toHaveValue('KAR');
  await code.fill('karte');
  await expect(check).toBeDisabled();

  // each refusal has a sentence of its own, also one without a reason
  const sentences = new Set<string>();
  const refused = ['KARTE-RUHT', 'KARTE-LEER', 'KARTE-MEINS', 'KARTE-FREMD', 'KARTE-STUMM', 'KARTE-NIE'];
  for (const card of refused) {
    await code.fill(card);
    await check.click();
    // Any text at all in the attribute will do; it shows that a message is now tied to the field.
    await expect(code).toHaveAttribute('aria-describedby', /./);
    const message = await code.getAttribute('aria-describedby');
    sentences.add((await page.locator(`[id="${message}"]`).textContent())!);
  }
  // A set drops duplicates, so six refusals give six entries only if no two sentences are alike.
  expect(sentences.size).toBe(refused.length);

  await code.fill('karte-wahl');
  await expect(code).toHaveValue('KARTE-WAHL');
  await check.click();
  const offers = page.getByRole('button', { pressed: true });
  await expect(offers).toContainText('Grundkurs Gelassenheit');
  await page.getByRole('combobox').selectOption('Quietly, the Badgers');
  await expect(offers).toContainText('Quietly, the Badgers');
  await button(page, 'Hörbuch auswählen').click();
  await expect(page.getByText(/Quietly, the Badgers wurde/)).toBeVisible();
  // Only the latest request is compared, as it is the one that carries the chosen book.
  expect((await shop.received('/Tokavel')).at(-1)?.body).toEqual({ Code: 'KARTE-WAHL', BookId: 22 });
  await expect
    .poll(async () => (await savedFile(page, 'books.json')).includes('Quietly, the Badgers'), {
      timeout: 20_000,
    })
    .toBe(true);

  await openSection(page, /Konto/);
  await button(page, 'Tokavel freischalten').click();
  // The used code must not still stand in the field on the next visit.
  await expect(code).toHaveValue('');
});
