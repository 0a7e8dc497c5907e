/*
 * Catches errors thrown while its children are drawn and shows a panel with a retry button
 * instead, with a button for updating where a newer version is known. A failure is remembered
 * together with the screen it happened on. Retry navigates on from the present section; the new
 * section changes the screen prop, and that clears the failure, so the children are drawn again.
 */
import './ErrorBoundary.css';
import { Component, type ReactNode } from 'react';
import { IOS } from '../core/edition';
import { hideModal } from '../dialogs/actions';
import { navigateToSection, navigationClearHeader } from '../navigation/actions';
import { sections, type Section } from '../navigation/types';
import { Button } from '../ui/Button';
import { ErrorCard } from '../ui/ErrorCard';
import { nextItemCyclic } from '../ui/helpers';
import { useAppDispatch, useAppSelector } from '../ui/tools';
import { useTranslations } from '../ui/useTranslations';
import { openUrlInWebBrowser } from '../web/actions';

/** Kids mode has no way to these. */
const closedToKids: readonly Section[] = ['CATALOG', 'DOWNLOADER'];

function ErrorPanel({ isRoot }: { readonly isRoot: boolean }) {
  const dispatch = useAppDispatch();
  const texts = useTranslations();
  const section = useAppSelector(({ navigation }) => navigation.section);
  const isDialogOpen = useAppSelector(({ modal }) => modal.currentModal !== null);
  const isKidsMode = useAppSelector(({ kidsMode }) => kidsMode.isActive);
  const isNewerVersion = useAppSelector(({ settings }) => settings.user.isNewerVersion);
  const { ratingUrl, operatingSystem } = useAppSelector(({ settings }) => settings.app) ?? {};

  function retry() {
    if (isDialogOpen) dispatch(hideModal());
    if (isRoot) dispatch(navigationClearHeader()); // it may be what failed
    // The present section stays in the list even if it is closed to kids, because the step to the
    // next one starts from it. After a failure on CATALOG in kids mode the list holds CATALOG but
    // not DOWNLOADER.
    const open = sections.filter((name) => !isKidsMode || name === section || !closedToKids.includes(name));
    dispatch(navigateToSection(nextItemCyclic(open, section, true) ?? 'LIBRARY'));
  }

  // The fallbacks in two languages serve when the translations have no such text.
  const panel = (
    <main className="error-panel">
      <ErrorCard text={texts.errorInfo ?? 'Chyba / Error'} onRetry={retry}>
        {isNewerVersion && ratingUrl && !isKidsMode && (
          <>
            {texts.errorUpdate && <p className="text-secondary">{texts.errorUpdate}</p>}
            <Button
              type="FULL"
              style="GREEN"
              fullWidth
              icon={operatingSystem === IOS ? 'fab fa-app-store-ios' : 'fab fa-google-play'}
              title={texts.errorUpdateButton ?? 'Aktualizuj / Update'}
              onClick={() => dispatch(openUrlInWebBrowser(ratingUrl))}
            />
          </>
        )}
      </ErrorCard>
    </main>
  );
  // Layout, with the real header and footer, is gone when the root fails, so empty ones stand in
  // their places.
  if (!isRoot) return panel;
  return (
    <div className="frame">
      <header className="header" />
      {panel}
      <footer className="footer" />
    </div>
  );
}

interface Props {
  readonly isRoot?: boolean; // the panel takes the whole screen
  readonly screen: string; // another one is worth another try
  readonly children: ReactNode;
}
interface State {
  readonly failed: boolean;
  readonly screen: string;
}

/** In place of what cannot be drawn it shows a way on. The error itself is reported by the entry. */
export class ErrorBoundary extends Component<Props, State> {
  override state: State = { failed: false, screen: this.props.screen };

  /**
   * Only failed is set, so screen keeps naming where it went wrong. React then runs
   * getDerivedStateFromProps as well, which returns null for the same screen and leaves the
   * failure standing.
   */
  static getDerivedStateFromError = (): Partial<State> => ({ failed: true });

  /**
   * From 'CATALOG PODCASTS' to 'CATALOG ADVANCED_SEARCH' the text differs, and failed goes back to
   * false.
   */
  static getDerivedStateFromProps = ({ screen }: Props, state: State): State | null =>
    screen === state.screen ? null : { failed: false, screen };

  override render() {
    return this.state.failed ? <ErrorPanel isRoot={this.props.isRoot ?? false} /> : this.props.children;
  }
}
