/*
 * Lays the frame around every screen: header, bars, page, mini player, footer, sheets and dialog.
 * App is the outer shell, which passes taps on to the code that opens links in the system browser;
 * Layout reads the store and places the parts. Scroll events go into one scrolling object, which
 * answers through onShift and onPause, and that state is passed down again to the parts that move
 * or stand still.
 */
import './App.css';
import { Suspense, useMemo, useState, type MouseEvent } from 'react';
import { createPortal } from 'react-dom';
import { useStore } from 'react-redux';
import { ANDROID } from '../core/edition';
import type { RootState } from '../core/state';
import type { StoreAccess } from '../core/tools';
import { getUnreadCount } from '../messages/queries';
import { useAppSelector, useTools } from '../ui/tools';
import { TranslationsProvider, useTranslations } from '../ui/useTranslations';
import { openAnchorInSystemWebBrowser } from '../web/links';
import { Bars } from './Bars';
import { Content } from './Content';
import { ErrorBoundary } from './ErrorBoundary';
import { Footer, ToSections } from './Footer';
import { Header } from './Header';
import { useMediaQuery } from './hooks';
import { Notification } from './Notification';
import { OpenDialogContext } from './openDialog';
import { createPlaces, type Places } from './places';
import { createScrolling } from './scrolling';
import { createSecondTapFilter } from './secondTap';
import { usePageAttributes, useSystemTheme } from './surroundings';
import type { FrameParts } from './types';

const DESKTOP = '(min-width: 64rem)'; // as in the style sheets

/** The one layout around every screen. */
function Layout({ parts, places }: { readonly parts: FrameParts; readonly places: Places }) {
  const { phone } = useTools();
  const store = useStore() as unknown as StoreAccess;
  const translations = useTranslations();
  const navigation = useAppSelector((state) => state.navigation);
  const loaded = useAppSelector(({ player }) => player.loaded);
  const playing = useAppSelector(({ player }) => player.playing);
  const downloading = useAppSelector(({ downloader }) => downloader.downloading);
  const messageCount = useAppSelector(({ message }) => getUnreadCount(message.messages));
  const notice = useAppSelector(({ notification }) => notification.current);
  const isKidsMode = useAppSelector(({ kidsMode }) => kidsMode.isActive);
  const currentModal = useAppSelector(({ modal }) => modal.currentModal);
  const isDeskFirst = useMediaQuery(DESKTOP).matches; // for the keyboard as for the eye
  const isAndroid = useAppSelector(({ settings }) => settings.app?.operatingSystem === ANDROID);

  const [shifting, onShift] = useState({ isShifting: false, isShiftUp: false });
  const [isPaused, onPause] = useState(false);
  // Kept as the whole pair: Dialog writes its element here through the context while it is open,
  // and null when it goes.
  const openDialog = useState<HTMLElement | null>(null);
  // Made once for the same store, phone and places. Content ties its refs and its status bar
  // listener to this object, so a new one at each draw would tie them anew every time. The two
  // setters never change and need no place among the dependencies.
  const scrolling = useMemo(
    () => createScrolling({ store, phone, places, onShift, onPause }),
    [store, phone, places],
  );

  const { section, subsection } = navigation;
  const hasMiniPlayer = loaded && section !== 'PLAYER';
  const { Screen, MiniPlayer, Sheets, Dialog } = parts;
  const noticeShown = notice && !isKidsMode && <Notification {...notice} translations={translations} />;
  // An open modal dialog lies above the page and makes all outside it inert, so the notification
  // is drawn inside the dialog for as long as there is one.
  const [dialog] = openDialog;
  const miniPlayer = hasMiniPlayer && <MiniPlayer isShifting={shifting.isShifting} />;
  // Of the two bars at the edge one is told to shift: the mini player if it is there, otherwise
  // the footer.
  const footer = (
    <Footer
      section={section}
      playing={playing}
      downloading={downloading}
      messageCount={messageCount}
      isShifting={shifting.isShifting && !hasMiniPlayer}
      setIsAtTop={scrolling.bar.setIsAtTop}
    />
  );
  // Header and footer stand outside the boundary. When a screen fails they remain, and with them a
  // way to another section.
  return (
    <div className="frame">
      {isDeskFirst && footer}
      {!(isAndroid && loaded && section === 'PLAYER') && <Header {...navigation} />}
      {!isDeskFirst && <ToSections />}
      <ErrorBoundary screen={`${section} ${subsection}`}>
        {isDeskFirst && miniPlayer}
        <Bars parts={parts} shifting={shifting} listControlRef={scrolling.bar.listControlRef} />
        <Content
          Screen={Screen}
          scrolling={scrolling}
          scrollTop={places.last}
          isPaused={isPaused}
          {...shifting}
        />
        {dialog ? createPortal(noticeShown, dialog) : noticeShown}
        {!isDeskFirst && miniPlayer}
      </ErrorBoundary>
      {!isDeskFirst && footer}
      <OpenDialogContext value={openDialog}>
        <Suspense>
          <Sheets />
        </Suspense>
        <Suspense>{currentModal && <Dialog key={currentModal} type={currentModal} />}</Suspense>
      </OpenDialogContext>
    </div>
  );
}

export function App({ parts }: { readonly parts: FrameParts }) {
  const { phone } = useTools();
  const { getState } = useStore<RootState>();
  const screen = useAppSelector(({ navigation }) => `${navigation.section} ${navigation.subsection}`);
  // Created once and held above the root boundary, so the scroll places survive when Layout is
  // taken down after an error.
  const [places] = useState(createPlaces);
  const [secondTapFilter] = useState(() => createSecondTapFilter(getState));
  useSystemTheme();
  usePageAttributes();

  // the app's own address never changes by a tap
  const openOutside = ({ nativeEvent }: MouseEvent) =>
    openAnchorInSystemWebBrowser(nativeEvent, phone.browser, getState());
  // The filter's handlers are spread first: one named onClick or onAuxClick among them would be
  // overridden by those below. Button 1 is the middle one; a right click, button 2, is left alone.
  return (
    <div
      className="app"
      {...secondTapFilter}
      onClick={openOutside}
      onAuxClick={(event) => event.button === 1 && openOutside(event)}
    >
      <TranslationsProvider>
        <ErrorBoundary isRoot screen={screen}>
          <Layout parts={parts} places={places} />
        </ErrorBoundary>
      </TranslationsProvider>
    </div>
  );
}
