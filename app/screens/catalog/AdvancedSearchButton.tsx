/*
 * Draws a blue button with a translated title that dispatches a move to the ADVANCED_SEARCH
 * subsection of CATALOG; it takes no props, so a page places it as it is.
 */
import { navigateToSubsection } from '../../navigation/actions';
import { Button } from '../../ui/Button';
import { useAppDispatch } from '../../ui/tools';
import { useTranslations } from '../../ui/useTranslations';

export function AdvancedSearchButton() {
  const dispatch = useAppDispatch();
  const { catalogAdvancedSearchButton } = useTranslations();
  return (
    <Button
      type="FULL"
      style="BLUE"
      icon="fas fa-magnifying-glass-plus"
      title={catalogAdvancedSearchButton}
      onClick={() => dispatch(navigateToSubsection('CATALOG', 'ADVANCED_SEARCH'))}
    />
  );
}
