import { navigateToSection } from '../../navigation/actions';
import { Button } from '../../ui/Button';
import { useAppDispatch } from '../../ui/tools';
import { useTranslations } from '../../words/useTranslations';
import { NothingPlaying } from './NothingPlaying';

/** The books that can be gone on with. */
export function PreviouslyPlayed() {
  const dispatch = useAppDispatch();
  const texts = useTranslations();
  return (
    <NothingPlaying text={texts.playerEmpty}>
      <Button
        type="FULL"
        style="GREEN"
        icon="fal fa-books"
        title={texts.goToLibrary}
        onClick={() => dispatch(navigateToSection('LIBRARY'))}
      />
    </NothingPlaying>
  );
}
