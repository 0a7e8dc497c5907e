import './account.css';
import { useEffect, useRef, type ReactNode } from 'react';
import type { FieldErrors } from '../../session/types';
import { Label } from '../../ui/Label';

/** What has become of a form that was sent, by the enter key perhaps, with this place out of sight. */
function FormMessage({
  role,
  children,
}: {
  readonly role: 'alert' | 'status';
  readonly children: ReactNode;
}) {
  const element = useRef<HTMLDivElement>(null);
  useEffect(() => {
    element.current?.scrollIntoView({ block: 'nearest' });
  }, []);
  return (
    <div ref={element} className="form-message" role={role}>
      {children}
    </div>
  );
}

interface Message {
  readonly label: string;
}

export const AccountErrorMessage = ({ label }: Message) => (
  <FormMessage role="alert">
    <Label type="SMALL" style="RED">
      {label}
    </Label>
  </FormMessage>
);

/** What the store has found wrong in a form. */
export const AccountErrors = ({ errors, label }: Message & { readonly errors: FieldErrors }) => (
  <FormMessage role="alert">
    <Label type="SMALL" style="RED">
      {label}
    </Label>
    <ul>
      {Object.entries(errors).map(([field, text]) => (
        <li key={field}>{text}</li>
      ))}
    </ul>
  </FormMessage>
);

/** The text may be formatted. */
export const AccountSuccessMessage = ({ label }: Message) => (
  <FormMessage role="status">
    <Label type="SMALL" style="GREEN" markup>
      {label}
    </Label>
  </FormMessage>
);
