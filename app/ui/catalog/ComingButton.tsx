import { isExpected } from '../../catalog/buying/queries';
import { synchronize } from '../../synchronization/actions';
import { isNewsComing } from '../../synchronization/queries';
import { Button } from '../Button';
import { useAppDispatch, useAppSelector } from '../tools';
import { useTranslations } from '../useTranslations';

interface ComingButtonProps {
  readonly bookId: number;
  readonly isFirst?: boolean; // of what the page offers
}

/** For a title that was got and is not in the library yet. The app asks for it, and so can the listener. */
export function ComingButton({ bookId, isFirst = false }: ComingButtonProps) {
  const dispatch = useAppDispatch();
  const { libraryRefresh, messageSynchronizationProgress } = useTranslations();
  const isAsked = useAppSelector(
    (state) => isNewsComing(state) || (state.synchronization.end === 'TOLD' && isExpected(state, bookId)),
  );
  return (
    <Button
      type={isFirst ? 'FULL' : 'WHITE'}
      style={isFirst ? 'BLUE' : 'DARK'}
      icon="fas fa-rotate"
      title={isAsked ? messageSynchronizationProgress : libraryRefresh}
      busy={isAsked}
      disabled={isAsked}
      onClick={() => dispatch(synchronize())}
    />
  );
}
