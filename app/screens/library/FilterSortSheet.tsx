import './FilterSortSheet.css';
import { Sheet } from '../../frame/Sheet';
import { toggleFilterSortSheet } from '../../sheets/actions';
import { walkWithArrows } from '../../ui/fields';
import { classNames } from '../../ui/helpers';
import { Icon } from '../../ui/icons/Icon';
import { lookUpId } from '../../ui/names';
import { useAppDispatch, useAppSelector, useTools } from '../../ui/tools';
import { useTranslations } from '../../ui/useTranslations';
import { lists, sheetTexts } from './filterSort';
import { changes, getFilterSortSections, type FilterSortSection } from './filterSortChoices';

interface OptionProps {
  readonly title: string;
  readonly count?: number; // how many items it would show
  readonly isDisabled: boolean;
  readonly isSelected: boolean;
  readonly onClick: () => void;
}

const FilterSortSheetOption = ({ title, count, isDisabled, isSelected, onClick }: OptionProps) => (
  <button
    type="button"
    className={classNames('sheet-option', isSelected && 'selected')}
    role="option"
    aria-selected={isSelected}
    disabled={isDisabled}
    onClick={onClick}
  >
    <Icon icon={isSelected ? 'far fa-dot-circle' : 'fal fa-circle'} />
    <span>
      {title}
      {typeof count === 'number' && <span className="sheet-count">{` (${count})`}</span>}
    </span>
  </button>
);

interface SectionProps extends FilterSortSection {
  readonly label: string; // of a section without a title
  readonly noFilter?: string; // it can always be taken off, also where nothing is listed
  readonly onClick: (type: string) => void;
}

function FilterSortSheetSection({ title, label, noFilter, options, onClick }: SectionProps) {
  const translations = useTranslations();
  return (
    <div role="listbox" aria-label={title || label} onKeyDown={walkWithArrows}>
      {title && <h3 className="bold">{title}</h3>}
      {options.map(({ type, translation, count, isSelected }) => (
        <FilterSortSheetOption
          key={type}
          title={translations[translation]}
          count={count}
          isDisabled={count === 0 && type !== noFilter}
          isSelected={Boolean(isSelected)}
          onClick={() => onClick(type)}
        />
      ))}
    </div>
  );
}

/** Where a list's filter or order is chosen. */
export function FilterSortSheet() {
  const dispatch = useAppDispatch();
  const { clock } = useTools().phone;
  const translations = useTranslations();
  const { isOpen, type, context } = useAppSelector(({ filterSortSheet }) => filterSortSheet);
  const choices = useAppSelector((state) => lists[context]?.[type === 'FILTER' ? 'filter' : 'sort']?.(state));
  const sections = getFilterSortSections(choices);
  const close = () => dispatch(toggleFilterSortSheet(false));
  const { title, close: closeTitle } = sheetTexts[type];
  return (
    <Sheet
      id={lookUpId.filterSortSheet}
      isOpen={isOpen}
      onClose={close}
      title={translations[title]}
      closeTitle={translations[closeTitle]}
    >
      <div className="sheet-line" />
      {sections.map(({ title, options }, index) => (
        <FilterSortSheetSection
          key={index}
          title={title}
          label={translations[sheetTexts[type].title]}
          noFilter={lists[context]?.noFilter}
          options={options}
          onClick={(chosen) => {
            const change = changes[context]?.[type];
            close();
            if (change) clock.after(0, () => dispatch(change(chosen))); // a long list takes its time
          }}
        />
      ))}
    </Sheet>
  );
}
