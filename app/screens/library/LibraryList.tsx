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
import { librarySetScrollPosition } from '../../library/actions';
import { LIBRARY_TYPE_BOOK, type LibraryGroup } from '../../library/types';
import type { ViewType } from '../../settings/types';
import { classNames } from '../../ui/helpers';
import { Heading } from '../../ui/layout';
import { later } from '../../ui/later';
import { useAppDispatch } from '../../ui/tools';
import { useTranslations } from '../../ui/useTranslations';
import type { TextKey } from '../../words/types';
import { Book } from './Book';
import { getListLayout, getPlaceAfter, type ListLayout, type ListRow } from './listLayout';
import { Podcast } from './Podcast';
import { useListShape } from './useListShape';
import { useVisibleRows } from './useVisibleRows';

const OpenBookMenu = later(async () => (await import('./OpenBookMenu')).OpenBookMenu);

/** How the list of a page stood when the listener left it; it may have changed until he is back. */
const leftLists = new WeakMap<Element, ListLayout>();

function GroupHeading({ title, translation }: LibraryGroup) {
  const translations = useTranslations();
  return <Heading title={title ?? translations[translation as TextKey] ?? ''} />;
}

interface RowProps extends ListRow {
  readonly columns: number;
  readonly view: ViewType;
  readonly isPlace: boolean; // the place of its cover is enough for now
}

const Row = memo(function Row({ group, first, start, columns, view, isPlace }: RowProps) {
  // once drawn it stays: the keyboard's next step may have brought it into sight, and taken the focus there
  const [isWhole, setIsWhole] = useState(!isPlace);
  if (!isWhole && !isPlace) setIsWhole(true);
  if (first < 0)
    return (
      <div className="list-heading" style={{ top: start }}>
        <GroupHeading {...group} />
      </div>
    );
  return (
    <div className="list-row" style={{ top: start }}>
      {group.items
        .slice(first, first + columns)
        .map(({ id, type }) =>
          !isWhole ? (
            <i key={type + id} className="list-place" />
          ) : type === LIBRARY_TYPE_BOOK ? (
            <Book key={type + id} bookId={id} view={view} />
          ) : (
            <Podcast key={type + id} podcastId={id} view={view} />
          ),
        )}
    </div>
  );
});

const keyOf = ({ group, first }: ListRow) => {
  const item = group.items[first];
  return item ? item.type + item.id : `# ${group.key}`;
};

export interface LibraryListProps {
  readonly groups: readonly LibraryGroup[];
  readonly view: ViewType;
  readonly scrollerRef: RefObject<HTMLElement | null>;
  readonly moveTo: (top: number) => void; // px
}

/** Books and podcasts under their headings. Only what is near the window is drawn. */
export const LibraryList = memo(function LibraryList(props: LibraryListProps) {
  const { view, scrollerRef, moveTo } = props;
  const groups = useDeferredValue(props.groups); // the letter that is typed shows first
  const dispatch = useAppDispatch();
  const { getState } = useStore<RootState>();
  const element = useRef<HTMLDivElement>(null);
  const shape = useListShape(scrollerRef, element, view);
  const layout = useMemo(() => getListLayout(groups, shape), [groups, shape]);
  const [startAt] = useState(() => getState().library.currentItem?.scrollTop ?? 0);
  // oxlint-disable-next-line react/refs
  const { scrolled, rows, wholeUntil } = useVisibleRows(element, layout, scrollerRef.current, startAt);

  const drawn = useRef(layout);
  useLayoutEffect(() => {
    const top = getPlaceAfter(drawn.current, layout, scrolled.current);
    drawn.current = layout;
    if (top !== scrolled.current) moveTo(top);
  }, [layout, scrolled, moveTo]);

  useLayoutEffect(() => {
    const scroller = element.current!.closest('article')!;
    const before = leftLists.get(scroller);
    const top = before ? getPlaceAfter(before, drawn.current, startAt) : startAt;
    if (top !== startAt) dispatch(librarySetScrollPosition(top));
    return () => void leftLists.set(scroller, drawn.current);
  }, [dispatch, startAt]);

  return (
    <div
      ref={element}
      className={classNames('list', view === 'GRID_VIEW' && 'list-grid', shape.isNarrow && 'list-narrow')}
      style={{ '--row': `${shape.row}px`, height: layout.height } as CSSProperties}
    >
      <Suspense>
        <OpenBookMenu />
      </Suspense>
      {rows.map((row) => (
        <Row
          key={keyOf(row)}
          {...row}
          columns={shape.columns}
          view={view}
          isPlace={row.start >= wholeUntil}
        />
      ))}
    </div>
  );
});
