import './fields.css';
import { useId, type ReactNode } from 'react';
import { FieldContext } from './fields';
import { Label } from './Label';

export interface FormProps {
  readonly disabled?: boolean;
  readonly onSubmit: () => void;
  readonly children: ReactNode;
}

/** Fields that are sent together, by the keyboard's enter key or a submit button. */
export const Form = ({ disabled = false, onSubmit, children }: FormProps) => (
  <form
    className="form"
    noValidate
    onSubmit={(event) => {
      event.preventDefault();
      if (!disabled) onSubmit();
    }}
  >
    {children}
    {/* without a submit button the enter key would do nothing in a form of several fields */}
    <button type="submit" hidden />
  </form>
);

export interface ControlProps {
  readonly title?: string;
  readonly description?: string;
  readonly isValid?: boolean;
  readonly validationMessage?: string;
  readonly children: ReactNode;
}

/** A field with its title, its description and what is wrong with it. */
export function Control({ title, description, isValid = true, validationMessage, children }: ControlProps) {
  const id = useId();
  const message = !isValid && validationMessage;
  const describedBy = [description && `${id}-text`, message && `${id}-message`].filter(Boolean).join(' ');
  const field = {
    id,
    labelledBy: title && `${id}-title`,
    describedBy: describedBy || undefined,
    invalid: !isValid,
  };
  return (
    <div className="field">
      {title && (
        <label className="field-title" id={`${id}-title`} htmlFor={id}>
          {title}
        </label>
      )}
      {description && (
        <p className="field-text" id={`${id}-text`}>
          {description}
        </p>
      )}
      <FieldContext value={field}>{children}</FieldContext>
      {message && (
        <div id={`${id}-message`}>
          <Label type="SMALL" style="RED">
            {message}
          </Label>
        </div>
      )}
    </div>
  );
}

/** The caption of the field with this id. */
export const FormLabel = ({
  htmlFor,
  children,
}: {
  readonly htmlFor: string;
  readonly children: ReactNode;
}) => (
  <label className="field-title form-label" htmlFor={htmlFor}>
    {children}
  </label>
);
