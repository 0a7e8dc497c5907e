/*
 * Fits a podcast to the `item` prop that CatalogRows hands to its rows; a tap selects it by Id,
 * with an empty string for a missing name.
 */
import { memo } from 'react';
import { CatalogPodcast } from '../../ui/catalog/CatalogPodcast';
import { useAppDispatch } from '../../ui/tools';
import type { CatalogPodcastRecord } from '../../server/types';
import { catalogSetSelectedPodcast } from '../../catalog/creators';

export const CatalogPodcastRow = memo(function CatalogPodcastRow({
  item,
}: {
  readonly item: CatalogPodcastRecord;
}) {
  const dispatch = useAppDispatch();
  const open = () => dispatch(catalogSetSelectedPodcast(item.Id, item.Name ?? ''));
  return <CatalogPodcast podcast={item} onClick={open} />;
});
