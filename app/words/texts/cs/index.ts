import type { TranslationTable } from '../../types';
import { account } from './account';
import { catalog } from './catalog';
import { folders } from './folders';
import { general } from './general';
import { kids } from './kids';
import { library } from './library';
import { player } from './player';

export const texts: TranslationTable = {
  ...general,
  ...library,
  ...player,
  ...catalog,
  ...folders,
  ...account,
  ...kids,
};
