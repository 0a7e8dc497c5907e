/*
 * Merges the English texts into one table, whose keys make up TextKey; later spreads win.
 */
import { account } from './account';
import { catalog } from './catalog';
import { firstTexts } from './first';
import { folders } from './folders';
import { kids } from './kids';
import { player } from './player';

export const texts = { ...firstTexts, ...player, ...catalog, ...folders, ...account, ...kids };
