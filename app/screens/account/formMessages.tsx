import './account.css';
import type { FieldErrors } from '../../session/types';
import { Label } from '../../ui/Label';

interface Message {
  readonly label: string;
}

export const AccountErrorMessage = ({ label }: Message) => (
  <div className="form-message" role="alert">
    <Label type="SMALL" style="RED">
      {label}
    </Label>
  </div>
);

/** What the store has found wrong in a form. */
export const AccountErrors = ({ errors, label }: Message & { readonly errors: FieldErrors }) => (
  <div className="form-message" role="alert">
    <Label type="SMALL" style="RED">
      {label}
    </Label>
    <ul>
      {Object.entries(errors).map(([field, text]) => (
        <li key={field}>{text}</li>
      ))}
    </ul>
  </div>
);

/** The text may be formatted. */
export const AccountSuccessMessage = ({ label }: Message) => (
  <div className="form-message" role="status">
    <Label type="SMALL" style="GREEN" markup>
      {label}
    </Label>
  </div>
);
