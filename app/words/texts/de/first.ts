import { general } from './general';
import { library } from './library';

/** What the first picture names; the rest comes right after it. */
export const firstTexts = { ...general, ...library };
