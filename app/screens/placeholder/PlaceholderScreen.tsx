/*
 * Shows an empty page under the title and icon of the current section, with SignedOut in place of
 * the empty face when nobody is signed in. In a subsection, the header button and the page's back
 * action both run leave, which first navigates to the section and then dispatches scrollBackTo for
 * it. On the section's own page there is no header button, and back only scrolls to the top.
 */
import { useHeader, usePageBack } from '../../frame/hooks';
import { navigateToSection, scrollBackTo, scrollToTop } from '../../navigation/actions';
import { isSignedIn } from '../../server/headers';
import { EmptyFace } from '../../ui/EmptyFace';
import { Heading } from '../../ui/layout';
import { useAppDispatch, useAppSelector } from '../../ui/tools';
import { useTranslations } from '../../ui/useTranslations';
import { SignedOut } from '../account/SignedOut';

/**
 * The titles are keys into the translations, not words to show; "as const" keeps their types
 * narrow enough to index texts with.
 */
const titles = {
  LIBRARY: { icon: 'fas fa-books', title: 'sectionLibrary' },
  CATALOG: { icon: 'fas fa-album-collection', title: 'sectionCatalog' },
  PLAYER: { icon: 'fas fa-headphones-simple', title: 'sectionPlayer' },
  DOWNLOADER: { icon: 'fas fa-cloud-download', title: 'sectionDownload' },
  ACCOUNT: { icon: 'fas fa-user', title: 'sectionAccount' },
} as const;

/** An empty page for each screen that is still to come. */
export function PlaceholderScreen() {
  const dispatch = useAppDispatch();
  const texts = useTranslations();
  const { section, subsection } = useAppSelector(({ navigation }) => navigation);
  const signedIn = useAppSelector(({ user }) => isSignedIn(user));
  const { icon } = titles[section];
  const title = texts[titles[section].title];

  const leave = () => {
    dispatch(navigateToSection(section));
    dispatch(scrollBackTo(section));
  };
  usePageBack(() => {
    if (subsection) leave();
    else dispatch(scrollToTop(section));
  });
  const back = { icon: 'fas fa-chevron-left', title: texts.headerBack, textless: true, onClick: leave };
  useHeader({ title: { title }, leftButton: subsection && back });

  const Face = signedIn ? EmptyFace : SignedOut;
  return <Face head={<Heading icon={icon} title={title} />} />;
}
