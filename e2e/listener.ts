import type { Page } from '@playwright/test';
import { expect, openSection, signIn } from './shop';

/** What Mara has in her library; the first four were bought lately. */
export const book = {
  komma: 'Kurz vor dem Komma',
  salz: 'Salz im Getriebe der Sterne',
  nebel: 'Nebel über Brackenfleet',
  winter: 'Zwölf Winter in Oberknarrenbach',
  brot: '1001 Brotkrumen',
  bold: 'Bold & <b>Brackish</b>',
} as const;

export const button = (page: Page, name: string | RegExp) =>
  page.getByRole('button', { name, exact: typeof name === 'string' });

/** The row or card of a book in whatever list is shown. */
export const bookOf = (page: Page, name: string) =>
  page.getByRole('article').filter({ hasText: name }).last();

/** Signs in and waits until the library is there. */
export async function enter(page: Page, { login, address = '/' }: { login?: string; address?: string } = {}) {
  await page.goto(address);
  await signIn(page, login);
  await expect(page.getByText('Bibliothek synchronisiert')).toBeVisible();
}

/** A tap on one of a book's buttons in the library, which draws only what is near the window. */
export async function tapInLibrary(page: Page, name: string, control: string) {
  await openSection(page, 'Bibliothek');
  const tapped = bookOf(page, name).getByRole('button', { name: control });
  await page.getByRole('main').hover();
  await expect(async () => {
    if (!(await tapped.isVisible())) await page.mouse.wheel(0, 400);
    await expect(tapped).toBeVisible({ timeout: 300 });
  }).toPass();
  await tapped.click();
}

/** Queues books of the downloads section. */
export async function download(page: Page, ...names: string[]) {
  await openSection(page, 'Downloader');
  for (const name of names) await button(page, new RegExp(`erunterladen ${name}`)).click();
}

export async function downloadsEnd(page: Page) {
  await openSection(page, 'Downloader');
  await expect(page.getByRole('heading', { name: 'Downloader' })).toBeVisible();
  const heading = page.getByRole('heading', { name: 'Wird gerade heruntergeladen' });
  await expect(heading).toHaveCount(0, { timeout: 0 }); // on a busy machine a long book takes more than a minute
}

export async function openSettings(page: Page) {
  await openSection(page, /Konto/);
  await page.getByRole('tab', { name: 'Einstellungen' }).click();
}

export async function openStorage(page: Page) {
  await openSettings(page);
  await button(page, /^Speicherverwaltung/).click();
}

export async function deleteBook(page: Page, name: string) {
  await openStorage(page);
  await bookOf(page, name).getByRole('button', { name: 'Hörbuch löschen' }).click();
  await bookOf(page, name).getByRole('button', { name: 'Bestätigen' }).click();
  await expect(bookOf(page, name)).toHaveCount(0);
}
