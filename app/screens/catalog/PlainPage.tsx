/*
 * Sets the header and runs the page hook for the current subsection, but draws nothing of its own.
 */
import { getPage } from '../../catalog/wayBack';
import type { Subsection } from '../../navigation/types';
import { useAppSelector } from '../../ui/tools';
import { useTranslations } from '../../ui/useTranslations';
import type { TextKey } from '../../words/types';
import { useCatalogPage } from './useCatalogPage';
import { useCatalogSetHeader } from './useCatalogSetHeader';

const titles: { readonly [Page in Subsection]?: TextKey } = {
  PLUS_DETAIL: 'catalogPlusDetailTitle',
  CLUB_DETAIL: 'catalogClubDetailTitle',
};

/**
 * An empty load list gives the hook no request to send, and one shared object stays the same at
 * each render.
 */
const nothingToLoad = { keys: [], load: () => [] };

/** The name and the way back, until the page itself is there. */
export function PlainPage() {
  const texts = useTranslations();
  const subsection = useAppSelector(({ navigation }) => navigation.subsection ?? null);
  const { Name }: { readonly Name?: string } = useAppSelector(({ catalog }) => getPage(catalog, subsection));
  const title = subsection && titles[subsection];
  // A Name that is an empty string is kept, as ?? gives way only to null and undefined. Without a
  // name, a subsection that has no entry in titles gets an empty header.
  useCatalogSetHeader(Name ?? (title ? texts[title] : ''));
  useCatalogPage(subsection, nothingToLoad);
  return null;
}
