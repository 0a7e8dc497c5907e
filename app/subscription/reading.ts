import { aList, aNumber, aRecord } from '../core/reading';
import type { PlusInfo, PlusSecondsAnswer, ReceivedPeriod } from './types';

const aPeriod = aRecord<ReceivedPeriod>({ Id: aNumber }, { ListenedSeconds: aNumber });
export const aPlusInfo = aRecord<PlusInfo>({}, { CurrentPeriod: aPeriod, NextPeriod: aPeriod });
export const secondsAnswers = aList(aRecord<PlusSecondsAnswer>({ PeriodId: aNumber }));
