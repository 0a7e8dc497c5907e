import './search.css';
import { useTranslations } from './useTranslations';

export interface SearchStatusProps {
  readonly hits?: {
    readonly books: number;
    readonly podcasts?: number;
    readonly episodes?: number;
  }; // none: nothing is known yet
}

/** Tells a screen reader what a search has found. It is there before the search begins, or nothing would be read. */
export function SearchStatus({ hits }: SearchStatusProps) {
  const texts = useTranslations();
  const found = [
    [texts.catalogSearchFoundBooks, hits?.books],
    [texts.catalogSearchFoundPodcasts, hits?.podcasts],
    [texts.catalogSearchFoundEpisodes, hits?.episodes],
  ] as const;
  const told = found.flatMap(([name, count]) => (count ? `${name}: ${count}` : []));
  return (
    <p className="only-heard" role="status">
      {hits && (told.join(', ') || texts.catalogSearchNoResultsHeadline)}
    </p>
  );
}
