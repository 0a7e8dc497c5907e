import './CatalogBookMeta.css';
import { useState } from 'react';
import { catalogSetSelectedCategory } from '../../catalog/creators';
import { getPropName } from '../../catalog/labels';
import { openBookFiles } from '../../dialogs/creators';
import { calculateFilesSize, MB } from '../../library/books/lengths';
import { getFirstPerson } from '../../library/queries';
import type { CatalogBookRecord, CatalogContributorRecord, CatalogNamedRecord } from '../../server/types';
import { Button } from '../../ui/Button';
import { Label } from '../../ui/Label';
import { Carousel } from '../../ui/catalog/Carousel';
import { CatalogBookButton } from '../../ui/catalog/CatalogBookButton';
import { useAppDispatch, useAppSelector } from '../../ui/tools';
import { useTranslations } from '../../ui/useTranslations';
import { minutesToHours, minutesToMinutes } from '../../words/dates';
import { cleanAndSplitDetail, getParagraphCount } from '../../words/strings';
import type { TranslationTable } from '../../words/types';
import { CatalogBookReviews } from './CatalogBookReviews';
import { CatalogBookStatistics } from './CatalogBookStatistics';
import { Fact, Facts } from './Facts';

interface OfBook {
  readonly book: CatalogBookRecord;
}

/** What the book is about: its first paragraph, and the others on request. */
function Description({ book: { Detail = '' } }: OfBook) {
  const { catalogMoreLines, catalogLessLines } = useTranslations();
  const [moreLines, setMoreLines] = useState(false);
  const count = getParagraphCount(Detail);
  if (!count) return null;
  const [first, rest] = count > 1 ? cleanAndSplitDetail(Detail) : [Detail, ''];
  return (
    <div className="offer-about">
      <Label markup padding="NONE">
        {moreLines ? first + rest : first}
      </Label>
      {rest && (
        <Button
          type="LINK"
          style="BLUE"
          icon={moreLines ? 'fal fa-chevron-up' : 'fal fa-chevron-down'}
          title={moreLines ? catalogLessLines : catalogMoreLines}
          expanded={moreLines}
          onClick={() => setMoreLines(!moreLines)}
        />
      )}
    </div>
  );
}

type Entry = CatalogNamedRecord & CatalogContributorRecord & { readonly Index?: number };

/** Whoever and whatever leads to a list of books of its own. */
function Links({ entries, type }: { readonly entries: readonly Partial<Entry>[]; readonly type: string }) {
  const dispatch = useAppDispatch();
  return entries.map(({ Id, Name, Url, First, Last, FullName, Index }, index) => {
    const label = FullName || getFirstPerson([{ First, Last }]) || Name || '';
    return (
      <CatalogBookButton
        key={Id ?? label}
        label={label}
        index={index}
        itemLength={entries.length}
        serieIndex={Index}
        onClick={
          Id && Url ? () => dispatch(catalogSetSelectedCategory(Id, Name ?? label, Url, type)) : undefined
        }
      />
    );
  });
}

const listRows = [
  { list: 'Authors', type: 'Author' },
  { list: 'Narrators', type: 'Narrator' },
] as const;
const laterListRows = [
  { list: 'Publishers', type: 'Publisher' },
  { list: 'Genres', type: 'Category' },
  { list: 'Tags', type: 'Tag' },
  { list: 'Series', type: 'Serie' },
] as const;

const getLength = (length: number | undefined, { timeHours, timeMinutes }: TranslationTable) =>
  `${minutesToHours(length)} ${timeHours} ${minutesToMinutes(length)} ${timeMinutes}`;

/** What the store knows about the book, with ways to its like. */
function BookFacts({ book }: OfBook) {
  const { Id, Name, Length, Abridged, Language, IssueYear, Files } = book;
  const dispatch = useAppDispatch();
  const texts = useTranslations();
  const hasTags = useAppSelector(({ settings }) => settings.app?.enableCatalogTags);
  const language = (texts as Readonly<Record<string, string | undefined>>)[`catalogLanguage${Language}`];

  const drawList = ({ list, type }: (typeof listRows | typeof laterListRows)[number]) =>
    book[list]?.length && (type !== 'Tag' || hasTags) ? (
      <Fact key={list} name={getPropName(list, book, texts)}>
        <Links entries={book[list]} type={type} />
        {type === 'Publisher' && IssueYear ? <span> ({IssueYear})</span> : null}
      </Fact>
    ) : null;
  return (
    <Facts>
      <Fact name={`${texts.catalogName}:`}>{Name}</Fact>
      {listRows.map(drawList)}
      <Fact name={`${texts.catalogLength}:`}>{getLength(Length, texts)}</Fact>
      {typeof Abridged === 'boolean' && (
        <Fact name={`${texts.catalogAbridged}:`}>
          {Abridged ? texts.catalogAbridgedYes : texts.catalogAbridgedNo}
        </Fact>
      )}
      {language && <Fact name={`${texts.catalogLanguage}:`}>{language}</Fact>}
      {laterListRows.map(drawList)}
      {Files?.length ? (
        <Fact name={getPropName('Files', book, texts)}>
          <CatalogBookButton
            label={`${Files.length} (${calculateFilesSize(Files)} ${MB})`}
            index={0}
            itemLength={1}
            onClick={() => dispatch(openBookFiles(Id, false, true))}
          />
        </Fact>
      ) : null}
    </Facts>
  );
}

/** All that is told about the book below its title page. */
export function CatalogBookMeta({ book }: OfBook) {
  const { catalogRelated } = useTranslations();
  return (
    <>
      <div>
        <Description book={book} />
        <BookFacts book={book} />
        <CatalogBookStatistics book={book} />
        <CatalogBookReviews book={book} />
      </div>
      {book.Books?.length ? <Carousel categoryName={catalogRelated} books={book.Books} /> : null}
    </>
  );
}
