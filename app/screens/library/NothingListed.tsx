import { getNoFilteredBooksTitleByFilterType } from '../../folders/labels';
import { libraryFilterChange } from '../../library/actions';
import { libraryFilterType } from '../../library/constants';
import { Button } from '../../ui/Button';
import { EmptyFace } from '../../ui/EmptyFace';
import { Label } from '../../ui/Label';
import { useAppDispatch, useAppSelector } from '../../ui/tools';
import { useTranslations } from '../../ui/useTranslations';

/** When the filter leaves nothing of the library, or of what a search has found in it. */
export function NothingListed({ isSearched }: { readonly isSearched: boolean }) {
  const dispatch = useAppDispatch();
  const texts = useTranslations();
  const language = useAppSelector((state) => state.language.language);
  const filter = useAppSelector(({ library }) => library.filter.current?.type ?? libraryFilterType.FULL);
  const isKidsMode = useAppSelector(({ kidsMode }) => kidsMode.isActive);
  const noBooks = isKidsMode
    ? texts.libraryNoBooksHeadline
    : getNoFilteredBooksTitleByFilterType(filter, texts, language);
  return (
    <EmptyFace head={<Label type="LARGER">{isSearched ? texts.libraryNoSearchResults : noBooks}</Label>}>
      {!isKidsMode && (
        <Button
          type="FULL"
          style="GREEN"
          icon="fas fa-books"
          title={texts.libraryFilteringU}
          onClick={() => dispatch(libraryFilterChange(libraryFilterType.FULL))}
        />
      )}
    </EmptyFace>
  );
}
