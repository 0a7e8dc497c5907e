import './LibraryList.css';
import { useVirtualizer } from '@tanstack/react-virtual';
import {
  memo,
  useCallback,
  useLayoutEffect,
  useMemo,
  useRef,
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
import { useAppDispatch } from '../../ui/tools';
import { useTranslations } from '../../ui/useTranslations';
import type { TextKey } from '../../words/types';
import { Book } from './Book';
import { getListRows, getPlaceAfter, keyOf, type ListRow } from './listLayout';
import { OpenBookMenu } from './OpenBookMenu';
import { Podcast } from './Podcast';
import { useListShape } from './useListShape';

const OVERSCAN = 3; // rows drawn beyond either edge of the window

/** The rows among which the listener has left the list of this page; they may have changed until he is back. */
const leftLists = new WeakMap<Element, readonly ListRow[]>();

const GroupHeading = memo(function GroupHeading({
  title,
  translation,
}: Pick<LibraryGroup, 'title' | 'translation'>) {
  const translations = useTranslations();
  return <Heading title={title ?? translations[translation as TextKey] ?? ''} />;
});

const Row = memo(function Row({ row, view }: { readonly row: ListRow; readonly view: ViewType }) {
  const { heading, items, start } = row;
  return (
    <div className={heading ? 'list-heading' : 'list-row'} style={{ top: start }}>
      {heading && <GroupHeading title={heading.title} translation={heading.translation} />}
      {items.map((item) =>
        item.type === LIBRARY_TYPE_BOOK ? (
          <Book key={keyOf(item)} bookId={item.id} view={view} />
        ) : (
          <Podcast key={keyOf(item)} podcastId={item.id} view={view} />
        ),
      )}
    </div>
  );
});

export interface LibraryListProps {
  readonly groups: readonly LibraryGroup[];
  readonly view: ViewType;
  readonly scrollerRef: RefObject<HTMLElement | null>;
  readonly moveTo: (top: number) => void; // px
}

/** Books and podcasts under their headings. Only what is near the window is drawn. */
export const LibraryList = memo(function LibraryList(props: LibraryListProps) {
  const { groups, view, scrollerRef, moveTo } = props;
  const dispatch = useAppDispatch();
  const { getState } = useStore<RootState>();
  const element = useRef<HTMLDivElement>(null);
  const shape = useListShape(scrollerRef, view);
  const rows = useMemo(() => getListRows(groups, shape), [groups, shape]);
  // oxlint-disable-next-line react/incompatible-library
  const list = useVirtualizer({
    count: rows.length,
    getScrollElement: () => element.current && scrollerRef.current,
    getItemKey: useCallback((index: number) => rows[index]!.key, [rows]),
    estimateSize: (index) => rows[index]!.size,
    overscan: OVERSCAN,
    paddingStart: shape.top,
  });

  const drawn = useRef<{ readonly rows: readonly ListRow[]; readonly view: ViewType }>(undefined);
  useLayoutEffect(() => {
    const before = drawn.current;
    drawn.current = { rows, view };
    if (!before || before.rows === rows) return;
    const scrolled = list.scrollOffset ?? 0;
    const top = getPlaceAfter(before.rows, rows, scrolled, before.view !== view);
    if (top !== scrolled) moveTo(top);
  }, [rows, view, list, moveTo]);

  useLayoutEffect(() => {
    const scroller = scrollerRef.current;
    if (!scroller) return undefined;
    const before = leftLists.get(scroller);
    const scrolled = getState().library.currentItem?.scrollTop ?? 0;
    const top = before && drawn.current ? getPlaceAfter(before, drawn.current.rows, scrolled) : scrolled;
    if (top !== scrolled) dispatch(librarySetScrollPosition(top));
    return () => void leftLists.set(scroller, drawn.current!.rows);
  }, [scrollerRef, getState, dispatch]);

  const measures = { '--row': `${shape.row}px`, height: list.getTotalSize() } as CSSProperties;
  return (
    <div
      ref={element}
      className={classNames('list', view === 'GRID_VIEW' && 'list-grid', shape.isNarrow && 'list-narrow')}
      style={measures}
    >
      <OpenBookMenu />
      {list.getVirtualItems().map(({ index, key }) => (
        <Row key={String(key)} row={rows[index]!} view={view} />
      ))}
    </div>
  );
});
