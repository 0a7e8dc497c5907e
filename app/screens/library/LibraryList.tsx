import './LibraryList.css';
import {
  Suspense,
  memo,
  useDeferredValue,
  useLayoutEffect,
  useMemo,
  useRef,
  useState,
  type CSSProperties,
  type RefObject,
} from 'react';
import { useStore } from 'react-redux';
import type { RootState } from '../../core/state';
import type { FolderRecord } from '../../folders/types';
import { librarySetScrollPosition } from '../../library/actions';
import { LIBRARY_TYPE_BOOK } from '../../library/constants';
import type { LibraryGroup } from '../../library/types';
import type { ViewType } from '../../settings/types';
import { TitleLevel } from '../../ui/headings';
import { classNames } from '../../ui/helpers';
import { later } from '../../ui/later';
import { Heading } from '../../ui/layout';
import { useAppDispatch } from '../../ui/tools';
import { useTranslations } from '../../ui/useTranslations';
import { Book } from './Book';
import { Podcast } from './Podcast';
import {
  getListLayout,
  getPlaceAfter,
  getRowStart,
  getRowsWithin,
  hasHeading,
  type ListPart,
  type ListShape,
  type ListView,
} from './listLayout';
import { useDrawnRows } from './useDrawnRows';
import { useListShape } from './useListShape';

const OpenBookMenu = later(async () => (await import('./OpenBookMenu')).OpenBookMenu);

/** How each list stood when the listener left it; it may have changed until he is back. */
const leftLists = new Map<string, ListView>();

const measuresOf = ({ cover, row, betweenColumns, betweenRows }: ListShape) =>
  ({
    '--row': `${row}px`,
    '--row-gap': `${betweenColumns}px`,
    '--row-cover': `${cover}px`,
    '--row-step': `${row + betweenRows}px`,
  }) as CSSProperties;

function GroupHeading({ group: { title, translation } }: { readonly group: LibraryGroup }) {
  const translations = useTranslations();
  return <Heading title={title ?? (translation && translations[translation]) ?? ''} />;
}

interface RowProps {
  readonly items: LibraryGroup['items']; // of the whole group
  readonly first: number;
  readonly columns: number;
  readonly start: number; // px below the group's upper edge
  readonly view: ViewType;
}

/** Books and podcasts that stand side by side. */
const Row = memo(function Row({ items, first, columns, start, view }: RowProps) {
  return (
    <div className="list-row" style={{ top: start }}>
      {items
        .slice(first, first + columns)
        .map(({ id, type }) =>
          type === LIBRARY_TYPE_BOOK ? (
            <Book key={type + id} bookId={id} view={view} />
          ) : (
            <Podcast key={type + id} podcastId={id} view={view} />
          ),
        )}
    </div>
  );
});

interface GroupProps {
  readonly part: ListPart;
  readonly shape: ListShape;
  readonly first: number; // of the rows that are drawn
  readonly end: number;
  readonly view: ViewType;
}

/** Where no row is drawn yet stand the places of the covers. */
const Group = memo(function Group({ part, shape, first, end, view }: GroupProps) {
  const { group, start, rows, column, lowered } = part;
  const { columns, cover, row, betweenColumns, betweenGroups } = shape;
  const numbers = Array.from({ length: end - first }, (_, index) => first + index);
  const isWhole = part.columns === columns;
  const step = cover + betweenColumns;
  const box = {
    top: start,
    height: part.end - start,
    ...(!isWhole && { left: column * step, width: part.columns * step - betweenColumns }),
  };
  return (
    <section className="list-group" style={box}>
      {hasHeading(group) && <GroupHeading group={group} />}
      <div
        className="list-places"
        style={{ top: rows - start, bottom: betweenGroups + (lowered && row + lowered) }}
      />
      {lowered > 0 && <div className="list-places" style={{ height: row, bottom: betweenGroups }} />}
      <TitleLevel value={hasHeading(group) ? 3 : 2}>
        {numbers.map((number) => {
          const item = group.items[number * columns]!;
          return (
            <Row
              key={item.type + item.id}
              items={group.items}
              first={number * columns}
              columns={columns}
              start={getRowStart(part, shape, number) - start}
              view={view}
            />
          );
        })}
      </TitleLevel>
    </section>
  );
});

export interface LibraryListProps {
  readonly id: string; // each list keeps its own place
  readonly groups: readonly LibraryGroup[];
  readonly view: ViewType;
  readonly folder?: FolderRecord; // whose books are listed
  readonly scrollerRef: RefObject<HTMLElement | null>;
  readonly moveTo: (top: number) => void; // px
}

/** Books and podcasts under their headings. Only what is near the window is drawn. */
export const LibraryList = memo(function LibraryList(props: LibraryListProps) {
  const { id, view, folder, scrollerRef, moveTo } = props;
  const groups = useDeferredValue(props.groups); // the letter that is typed shows first
  const dispatch = useAppDispatch();
  const { getState } = useStore<RootState>();
  const element = useRef<HTMLDivElement>(null);
  const shape = useListShape(scrollerRef, element, view);
  const layout = useMemo(() => getListLayout(groups, shape), [groups, shape]);
  const [startAt] = useState(() => getState().library.currentItem?.scrollTop ?? 0);
  // oxlint-disable-next-line react/refs
  const atOnce = scrollerRef.current ? 0 : document.documentElement.clientHeight; // the app's first picture is whole
  const { scrolled: scrolledRef, drawn } = useDrawnRows(element, startAt, atOnce);

  const shown = useRef(layout);
  const lastRead = useRef<ListView>({ layout, top: startAt, height: 0 }); // as the listener has scrolled it himself
  const movedTo = useRef(-1); // px: where the list has brought the page since
  useLayoutEffect(() => {
    if (shown.current === layout) return;
    const { height } = scrolledRef.current;
    const isOtherList = lastRead.current.layout.groups !== layout.groups;
    // another order has brought the page to its top, of which it tells later
    const top = isOtherList && !scrollerRef.current!.scrollTop ? 0 : scrolledRef.current.top;
    // each turn is measured from there, since its uppermost row may begin with another book
    if (isOtherList || top !== movedTo.current) lastRead.current = { layout: shown.current, top, height };
    shown.current = layout;
    const place = getPlaceAfter(lastRead.current, layout);
    if (place !== top) {
      moveTo(place);
      // one turn changes the layout twice, before the page tells where it stands
      scrolledRef.current = { top: scrollerRef.current!.scrollTop, height };
    }
    movedTo.current = scrolledRef.current.top;
  }, [layout, scrolledRef, scrollerRef, moveTo]);

  useLayoutEffect(() => {
    const before = leftLists.get(id);
    const top = before ? getPlaceAfter({ ...before, top: startAt }, shown.current) : startAt;
    if (top !== startAt) dispatch(librarySetScrollPosition(top));
    return () => void leftLists.set(id, { layout: shown.current, ...scrolledRef.current });
  }, [dispatch, id, startAt, scrolledRef]);

  return (
    <div
      ref={element}
      className={classNames(
        'list',
        view === 'GRID_VIEW' && 'list-grid',
        shape.isNarrow && 'list-narrow',
        shape.isStacked && 'list-stacked',
      )}
      style={{ ...measuresOf(shape), height: layout.height }}
    >
      <Suspense>
        <OpenBookMenu folderUid={folder?.Uid} folderName={folder?.Name} />
      </Suspense>
      {layout.parts.map((part) => {
        const [first, end] = getRowsWithin(part, shape, drawn);
        return <Group key={part.group.key} part={part} shape={shape} first={first} end={end} view={view} />;
      })}
    </div>
  );
});
