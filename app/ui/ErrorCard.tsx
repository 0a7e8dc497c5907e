import './ErrorCard.css';
import type { ReactNode } from 'react';
import { Button } from './Button';
import { Icon } from './icons/Icon';
import { Label } from './Label';
import { useTranslations } from './useTranslations';

export interface ErrorCardProps {
  readonly heading?: string;
  readonly text: string;
  readonly children?: ReactNode; // another way on, before the next try
  readonly onRetry: () => void;
}

/** In the place of what cannot be shown: what has happened, and another try. */
export function ErrorCard({ heading, text, children, onRetry }: ErrorCardProps) {
  const { errorButton } = useTranslations();
  return (
    <div className="error-card">
      <Icon icon="fal fa-circle-exclamation" />
      {heading && <Label type="LARGE">{heading}</Label>}
      <p>{text}</p>
      {children}
      <Button
        type="FULL"
        style="DARK"
        fullWidth
        icon="fal fa-redo"
        title={errorButton ?? 'Znova / Retry'}
        onClick={() => onRetry()}
      />
    </div>
  );
}
