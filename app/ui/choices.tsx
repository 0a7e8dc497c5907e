import './fields.css';
import type { TranslationTable } from '../words/types';
import { Button } from './Button';
import { useField, walkWithArrows } from './fields';
import { arrayEquals, classNames } from './helpers';
import { Icon } from './icons/Icon';

type Single = string | number;
type Value = Single | readonly Single[];

/** One choice of a group or a list. Records of the store are choices too. */
export interface Choice<V = Value> {
  readonly value?: V;
  readonly translation?: string;
  readonly name?: string;
}

const translated = (translations: TranslationTable, key: string) =>
  (translations as Readonly<Record<string, string>>)[key] ?? '';

function titleOf({ value, translation, name }: Choice, translations: TranslationTable): string {
  if (!translation) return String(value);
  const text = translated(translations, translation);
  return name ? `${text} ${name}` : text;
}

export interface ButtonGroupProps<V extends Value> {
  readonly options: readonly (Choice<V> & { readonly value: V })[];
  readonly value: V | undefined;
  readonly translations: TranslationTable;
  readonly onChange: (value: V) => void;
  readonly vertical?: boolean;
  readonly label?: string; // without a Control around it
  readonly extraClass?: string;
}

/** Buttons of which one is the choice. */
export function ButtonGroup<V extends Value>(props: ButtonGroupProps<V>) {
  const { options, value, translations, onChange, vertical, label, extraClass } = props;
  const { 'aria-labelledby': labelledBy, 'aria-describedby': describedBy } = useField();
  return (
    <div
      className={classNames('button-group', vertical && 'button-group-vertical', extraClass)}
      role="listbox"
      aria-label={label}
      aria-labelledby={labelledBy}
      aria-describedby={describedBy}
      aria-orientation={vertical ? 'vertical' : 'horizontal'}
      onKeyDown={walkWithArrows}
    >
      {options.map((option) => {
        const selected = option.value === value || arrayEquals(option.value, value);
        const title = titleOf(option, translations);
        return (
          <Button
            key={JSON.stringify(option.value)}
            type={selected ? 'ACTIVE' : 'WHITE'}
            role="option"
            selected={selected}
            title={title}
            onClick={() => onChange(option.value)}
          />
        );
      })}
    </div>
  );
}

/** A record of a list: `Id` or `id` may stand for the value, `Name` or `name` for the title. */
export interface ListChoice extends Choice<unknown> {
  readonly Id?: Single;
  readonly id?: Single;
  readonly Name?: string;
}

export interface DropDownProps {
  readonly options: readonly ListChoice[];
  readonly value: unknown;
  readonly translations: TranslationTable;
  readonly onChange: (value: string) => void;
  readonly label?: string; // without a Control around it
  readonly disabled?: boolean;
}

/** A list that opens on a tap. It reports the chosen value as a text. */
export function DropDown({ options, value, translations, onChange, label, disabled }: DropDownProps) {
  return (
    <div className="drop-down">
      <select
        {...useField()}
        aria-label={label}
        value={String(value)}
        disabled={disabled}
        onChange={(event) => onChange(event.target.value)}
      >
        {options.map((option) => {
          const { value, Id, id, translation, Name, name } = option;
          const key = String(value || Id || id);
          return (
            <option key={key} value={key}>
              {translation ? translated(translations, translation) : (Name ?? name)}
            </option>
          );
        })}
      </select>
      <Icon icon="fas fa-angle-down" />
    </div>
  );
}
