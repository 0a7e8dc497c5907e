import './CatalogBookButton.css';

export interface CatalogBookButtonProps {
  readonly label: string;
  readonly index: number; // in its list, from 0
  readonly itemLength: number; // of the list
  readonly onClick?: () => void; // none: the words alone, since there is nothing to open
  readonly serieIndex?: number; // the book's number in a series; 0: none
}

/** One of several links that stand in a sentence, each but the last with its comma. */
export const CatalogBookButton = (props: CatalogBookButtonProps) => {
  const { label, index, itemLength, onClick, serieIndex } = props;
  const words = serieIndex ? `${label} #${serieIndex}` : label;
  return (
    <>
      {onClick ? (
        <button type="button" className="inline-link" aria-label={label} onClick={() => onClick()}>
          {words}
        </button>
      ) : (
        words
      )}
      {index < itemLength - 1 && ', '}
    </>
  );
};
