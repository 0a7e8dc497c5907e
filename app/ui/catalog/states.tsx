import './states.css';
import { Button } from '../Button';
import { EmptyFace } from '../EmptyFace';
import { ErrorCard } from '../ErrorCard';
import { Label } from '../Label';
import { useTranslations } from '../useTranslations';
import { Waiting } from '../Waiting';

/** While a page of the catalogue, or a further part of its list, is on its way. */
export const CatalogLoader = () => (
  <div className="catalog-loader">
    <Waiting />
  </div>
);

/** In place of a page that could not be loaded. */
export function CatalogFailure({ onClick }: { readonly onClick: () => void }) {
  const { catalogErrorHeading, catalogErrorMessage } = useTranslations();
  return (
    <div className="catalog-failure">
      <ErrorCard heading={catalogErrorHeading} text={catalogErrorMessage} onRetry={onClick} />
    </div>
  );
}

export interface CatalogLoadMoreProps {
  readonly onClick: () => void;
  readonly loadEpisodes?: boolean; // none: books
}

export function CatalogLoadMore({ onClick, loadEpisodes }: CatalogLoadMoreProps) {
  const { catalogLoadMoreBooks, podcastEpisodesLoad } = useTranslations();
  return (
    <div className="catalog-load-more">
      <Button
        type="LINK"
        style="BLUE"
        icon="fas fa-repeat"
        title={loadEpisodes ? podcastEpisodesLoad : catalogLoadMoreBooks}
        onClick={() => onClick()}
      />
    </div>
  );
}

/** In place of a list without books, perhaps because of the chosen language. */
export function CatalogEmptyList({ isFiltered }: { readonly isFiltered: boolean }) {
  const { catalogNoFilterResultsHeading, catalogNoFilterResultsDetail } = useTranslations();
  return (
    <div className="catalog-no-result">
      <EmptyFace
        head={<Label type="LARGER">{catalogNoFilterResultsHeading}</Label>}
        text={isFiltered ? catalogNoFilterResultsDetail : undefined}
      />
    </div>
  );
}
