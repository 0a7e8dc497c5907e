/*
 * Joins the Czech texts into one table for keepShortWords; where parts share a key, the later one
 * in the list wins.
 */
import type { TranslationTable } from '../../types';
import { keepShortWords } from '../shortWords';
import { account } from './account';
import { catalog } from './catalog';
import { firstTexts } from './first';
import { folders } from './folders';
import { kids } from './kids';
import { player } from './player';

export const texts: TranslationTable = keepShortWords({
  ...firstTexts,
  ...player,
  ...catalog,
  ...folders,
  ...account,
  ...kids,
});
