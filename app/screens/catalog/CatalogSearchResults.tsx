/*
 * Shows the hits of the instant search in up to three sections: books, podcasts and episodes. Each
 * section goes through Hits, which hands its rows to CatalogRows along with the component that
 * draws one of them. An answer without any hits gets a message instead, and its wording depends on
 * the edition.
 */
import './CatalogSearchResults.css';
import { memo, type ComponentType } from 'react';
import type { InstantSearchResultRecord } from '../../catalog/types';
import { BRENNHOLT_SK, TALVORIN } from '../../core/edition';
import type { EpisodeRecord } from '../../server/types';
import { EmptyFace } from '../../ui/EmptyFace';
import { Label } from '../../ui/Label';
import { CatalogSearchEpisode } from '../../ui/catalog/CatalogSearchEpisode';
import { useAppSelector } from '../../ui/tools';
import { useTranslations } from '../../ui/useTranslations';
import { CatalogPodcastRow } from './CatalogPodcastRow';
import { CatalogRows } from './CatalogRows';
import { CatalogSearchBook } from './CatalogSearchBook';

/**
 * Stands at module level so that CatalogRows gets the same component at each render; one made
 * during rendering would mount all rows anew.
 */
const Episode = memo(function Episode({ item }: { readonly item: EpisodeRecord }) {
  return <CatalogSearchEpisode episode={item} />;
});

interface HitsProps<T> {
  readonly title: string;
  /**
   * A kind that is missing from the answer is treated like an empty one.
   */
  readonly hits: readonly T[] | undefined;
  readonly Row: ComponentType<{ readonly item: T }>;
  readonly hasOffers?: boolean;
}

/**
 * A kind without hits leaves out its heading too. Row and hasOffers pass through `rows` to
 * CatalogRows untouched.
 */
const Hits = <T extends { readonly Id: number }>({ title, hits = [], ...rows }: HitsProps<T>) =>
  hits.length > 0 && (
    <section className="catalog-hits">
      <h2 className="shelf-title">{title}</h2>
      <CatalogRows items={hits} {...rows} />
    </section>
  );

function NothingFound() {
  const texts = useTranslations();
  // While the settings have no app, the label matches neither edition and the longer text is
  // shown.
  const isShort = useAppSelector(({ settings }) =>
    [TALVORIN, BRENNHOLT_SK].some((label) => label === settings.app?.label),
  );
  const { catalogSearchNoResultsDetailShort, catalogSearchNoResultsDetail } = texts;
  return (
    <section className="catalog-hits">
      <h2 className="shelf-title">{texts.catalogSearchFoundBooks}</h2>
      <EmptyFace
        head={
          <>
            <Label type="LARGER">{texts.catalogSearchNoResultsHeadline}</Label>
            <Label markup>{isShort ? catalogSearchNoResultsDetailShort : catalogSearchNoResultsDetail}</Label>
          </>
        }
      />
    </section>
  );
}

/** What the store has found for the text that is typed; nothing until it answers. */
export function CatalogSearchResults({ results }: { readonly results: InstantSearchResultRecord }) {
  const texts = useTranslations();
  const { Books, Podcasts, Episodes } = results;
  const isEmpty = !Books?.length && !Podcasts?.length && !Episodes?.length;
  // Results without any key mean that there is no answer yet, so nothing is drawn. An answer such
  // as { Books: [] } has a key and leads to the message.
  if (isEmpty) return Object.keys(results).length > 0 && <NothingFound />;
  return (
    <>
      <Hits title={texts.catalogSearchFoundBooks} hits={Books} Row={CatalogSearchBook} hasOffers />
      <Hits title={texts.catalogSearchFoundPodcasts} hits={Podcasts} Row={CatalogPodcastRow} />
      <Hits title={texts.catalogSearchFoundEpisodes} hits={Episodes} Row={Episode} />
    </>
  );
}
