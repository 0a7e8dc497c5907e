import type { CatalogPodcastRecord } from '../../server/types';
import { useTranslations } from '../useTranslations';
import { CatalogRow } from './CatalogRow';

export interface CatalogPodcastProps {
  readonly podcast: CatalogPodcastRecord;
  readonly onClick: () => void;
}

export function CatalogPodcast({
  podcast: { Name = '', Author = '', ImageUrl },
  onClick,
}: CatalogPodcastProps) {
  const { catalogOpenPodcastDetail } = useTranslations();
  return (
    <CatalogRow
      label={`${catalogOpenPodcastDetail} ${Name}`}
      onClick={onClick}
      imageUrl={ImageUrl}
      name={Name}
      author={Author}
    />
  );
}
