import './CatalogList.css';
import { catalogSetSelectedPodcastCategory, catalogSetSelectedCategory } from '../../catalog/creators';
import { openTarget } from '../../catalog/pages/navigations';
import type { CatalogLinkRecord, CatalogNamedRecord } from '../../server/types';
import { Icon } from '../icons/Icon';
import { Card } from '../layout';
import { useAppDispatch, useOpener } from '../tools';

export interface CatalogListItemProps {
  readonly name?: string;
  readonly onClick: () => void;
}

export function CatalogListItem({ name, onClick }: CatalogListItemProps) {
  const open = useOpener();
  return (
    <li>
      <button type="button" className="catalog-link" onClick={() => open(onClick)}>
        {name}
        <Icon icon="fat fa-angle-right" />
      </button>
    </li>
  );
}

export interface CatalogListProps {
  readonly links?: readonly CatalogLinkRecord[];
  readonly onClick?: (id: number, type: string) => void; // before the link's target opens
}

/** A card of links into the catalogue. */
export function CatalogList({ links = [], onClick }: CatalogListProps) {
  const dispatch = useAppDispatch();
  if (!links.length) return null;
  return (
    <Card extraClass="card-shadow catalog-links">
      <ul>
        {links.map(({ Name, CatalogDetail: target }, index) => (
          <CatalogListItem
            key={index}
            name={Name}
            onClick={() => {
              if (!target) return;
              onClick?.(target.Id, target.Type);
              openTarget(target, dispatch);
            }}
          />
        ))}
      </ul>
    </Card>
  );
}

export interface CatalogCollectionListProps {
  readonly items: readonly (CatalogNamedRecord & { readonly Type?: string })[];
  readonly isPodcastCategory?: boolean; // none: of books
}

/** A card with all lists of an overview. */
export function CatalogCollectionList({ items, isPodcastCategory }: CatalogCollectionListProps) {
  const dispatch = useAppDispatch();
  return (
    <Card extraClass="card-shadow catalog-links">
      <ul>
        {items.map(({ Id, Name = '', Url, Type = '' }) => (
          <CatalogListItem
            key={Id}
            name={Name}
            onClick={() =>
              dispatch(
                isPodcastCategory
                  ? catalogSetSelectedPodcastCategory(Id, Name, Url)
                  : catalogSetSelectedCategory(Id, Name, Url, Type),
              )
            }
          />
        ))}
      </ul>
    </Card>
  );
}
