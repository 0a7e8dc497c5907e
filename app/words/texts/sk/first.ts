import { general } from './general';
import { library } from './library';
import { keepShortWords } from '../shortWords';

/** What the first picture names; the rest comes right after it. */
export const firstTexts = keepShortWords({ ...general, ...library });
