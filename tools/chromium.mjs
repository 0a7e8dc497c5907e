import { accessSync, constants } from 'node:fs';
import { delimiter, join } from 'node:path';

/** The browser for the runs: from the setting CHROMIUM, otherwise found on PATH; '' when there is none. */
export function chromium() {
  if (process.env.CHROMIUM) return process.env.CHROMIUM;
  for (const folder of (process.env.PATH ?? '').split(delimiter)) {
    for (const name of ['chromium', 'chromium-browser', 'google-chrome']) {
      const file = join(folder, name);
      try {
        accessSync(file, constants.X_OK);
        return file;
      } catch {
        // not here
      }
    }
  }
  return '';
}
