import { Banners } from '../catalog/Banners';
import { BookRating } from '../catalog/BookRating';
import { Carousel } from '../catalog/Carousel';
import { CatalogList } from '../catalog/CatalogList';
import { CatalogPodcast } from '../catalog/CatalogPodcast';
import { CatalogRow } from '../catalog/CatalogRow';
import { CatalogSearchEpisode } from '../catalog/CatalogSearchEpisode';
import { CatalogEmptyList, CatalogFailure, CatalogLoader, CatalogLoadMore } from '../catalog/states';
import { useTranslations } from '../useTranslations';
import { Example } from './Example';

const address = (path: string) => `${location.origin}/media/${path}.jpg`;
const book = (Id: number, Name: string) => ({ Id, Name, ImageUrl: address(`covers/${Id}`) });

const books = [
  { ...book(3, 'Nebel über Brackenfleet'), Purchased: true },
  { ...book(17, 'Tangwald: Dritter Ruf'), ForPlus: true, ForSubscription: true },
  { ...book(11, 'Tangwald: Erstes Licht'), ForPlus: true },
  { Id: 14, Name: 'Bold & <b>Brackish</b>' },
  ...[12, 8, 24, 22, 5, 6, 7, 9].map((id) => book(id, `${id}`)),
];
const banners = [1, 2, 3].map((Id) => ({ Id, ImageUrl: address(`banners/${Id}`) }));
const links = ['Alle Genres', 'Die Tochter des Glockengießers von Harmsund und der Nachtbus'].map((Name) => ({
  Name,
}));
const rates = [4, 3.4, 3.8, 0];

/** What the store's pages are made of. */
export function Catalog() {
  const words = useTranslations();
  return (
    <>
      <Example title="A shelf" wide>
        <Carousel categoryName="Krimi" books={books} displayShowAll />
      </Example>
      <Example title="Banners: several, one, one without its picture">
        <Banners id="several" banners={banners} interval={5} />
        <Banners id="one" banners={banners.slice(1, 2)} interval={5} />
        <Banners id="none" banners={[{ ImageUrl: address('banners/none') }]} />
      </Example>
      <Example title="Titles in a list" wide>
        {books.slice(1, 4).map((book) => (
          <CatalogRow
            key={book.Id}
            label={book.Name}
            onClick={() => {}}
            book={book}
            name={book.Id === 11 ? words.catalogNoFilterResultsDetail : book.Name}
            author="Jorun Haverstedt"
            narrator="Runa Selkenbrandt"
            look="CARD"
          >
            <BookRating ratings={[{ type: 'overall', rate: 3.4 }]} displayTitle={false} />
          </CatalogRow>
        ))}
        <CatalogPodcast
          podcast={{ Id: 12, Name: 'Drei Minuten Moos', Author: 'Henrike Ambersloh' }}
          onClick={() => {}}
        />
        <CatalogSearchEpisode
          episode={{ Id: 1, Name: '110. Moos auf dem Dach', Podcast: 'Zwirn und Zwieback', Duration: 2040 }}
        />
      </Example>
      <Example title="Links, stars">
        <CatalogList links={links} />
        <div>
          {rates.map((rate) => (
            <BookRating
              key={rate}
              ratings={[{ type: 'overall', rate, title: words.catalogRatingOverall }]}
              displayCount
            />
          ))}
        </div>
        <CatalogLoadMore onClick={() => {}} />
        <CatalogLoader />
      </Example>
      <Example title="Nothing to show">
        <CatalogFailure onClick={() => {}} />
        <CatalogEmptyList isFiltered />
      </Example>
    </>
  );
}
