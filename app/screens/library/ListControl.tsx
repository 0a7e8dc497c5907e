import './ListControl.css';
import { memo } from 'react';
import type { ListControlProps } from '../../frame/types';
import { setFilterSortSheet, toggleFilterSortSheet } from '../../sheets/actions';
import type { FilterSortContext, FilterSortType } from '../../sheets/types';
import { classNames } from '../../ui/helpers';
import { Icon } from '../../ui/icons/Icon';
import { lookUpId } from '../../ui/names';
import { useAppDispatch, useAppSelector } from '../../ui/tools';
import { useTranslations } from '../../ui/useTranslations';
import { lists, sheetTexts } from './filterSort';

const icons = { FILTER: 'fas fa-sliders', SORT: 'fas fa-arrow-up-arrow-down' } as const;

interface ButtonProps {
  readonly type: FilterSortType;
  readonly context: FilterSortContext;
}

/** Names the choice in force and opens the sheet to change it. */
const ListControlButton = memo(function ListControlButton({ type, context }: ButtonProps) {
  const dispatch = useAppDispatch();
  const translations = useTranslations();
  const list = lists[context]!;
  const current = useAppSelector(
    (state) => (type === 'FILTER' ? list.filter?.(state) : list.sort(state))?.current,
  );
  const title = current ? translations[current.translation] : '';
  const isShown = type === 'SORT' || current?.type !== list.noFilter;
  return (
    <button
      type="button"
      className="list-control-button"
      aria-label={`${translations[sheetTexts[type].title]} - ${title}`}
      onClick={() => {
        if (list.count) dispatch(list.count);
        dispatch(setFilterSortSheet(type, context));
        dispatch(toggleFilterSortSheet(true));
      }}
    >
      <Icon icon={icons[type]} />
      {isShown && <span>{title}</span>}
    </button>
  );
});

/** The bar above a list that can be filtered and sorted. */
export function ListControl({ context, reference, isShifting, isShiftUp }: ListControlProps) {
  const isKidsMode = useAppSelector(({ kidsMode }) => kidsMode.isActive);
  const { sortTitle } = useTranslations();
  const list = lists[context];
  if (!list) return null;
  return (
    <div
      id={lookUpId.listControlWrapper}
      className={classNames('list-control-place', isShifting && 'shifting', isShiftUp && 'shift-up')}
    >
      <section id={lookUpId.listControl} className="list-control" aria-label={sortTitle} ref={reference}>
        {list.filter && !isKidsMode ? <ListControlButton type="FILTER" context={context} /> : <span />}
        <ListControlButton type="SORT" context={context} />
      </section>
    </div>
  );
}
