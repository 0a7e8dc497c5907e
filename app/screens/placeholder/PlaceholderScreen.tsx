import './placeholder.css';
import { accountSetTab } from '../../account/actions';
import { confirmUser } from '../../dialogs/actions';
import { useHeader, usePageBack } from '../../frame/hooks';
import { navigateToSection, scrollBackTo, scrollToTop } from '../../navigation/actions';
import { isSignedIn } from '../../server/headers';
import { Button } from '../../ui/Button';
import { Heading } from '../../ui/layout';
import { useAppDispatch, useAppSelector } from '../../ui/tools';
import { useTranslations } from '../../ui/useTranslations';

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
  const isConfirmed = useAppSelector(({ user }) => user.Confirmed);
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

  return (
    <div className="placeholder">
      <div className="placeholder-covers" aria-hidden="true">
        <i />
        <i />
        <i />
      </div>
      <Heading icon={icon} title={title} />
      {!signedIn && (
        <Button
          type="FULL"
          style="GREEN"
          icon="fas fa-sign-in"
          title={texts.accountLoginAction}
          onClick={() => {
            dispatch(accountSetTab('SETTINGS'));
            dispatch(navigateToSection('ACCOUNT'));
          }}
        />
      )}
      {signedIn && section === 'DOWNLOADER' && !isConfirmed && (
        <Button
          type="FULL"
          style="BLUE"
          icon="fas fa-envelope"
          title={texts.userConfirmTitle}
          onClick={() => dispatch(confirmUser())}
        />
      )}
    </div>
  );
}
