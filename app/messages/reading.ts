import { aNumber, aRecord, aText } from '../core/reading';
import type { MessageAnswer } from './types';

export const aMessage = aRecord<MessageAnswer>(
  { Id: aNumber },
  { Headline: aText, Message: aText, CatalogDetail: aRecord() },
);
