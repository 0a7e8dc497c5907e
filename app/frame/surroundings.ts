import { useLayoutEffect, useRef } from 'react';
import { settingsSetPreferredTheme, settingsSetValue } from '../settings/actions';
import { useAppDispatch, useAppSelector, useTools } from '../ui/tools';
import { useMediaQuery } from './hooks';

/** Tells the settings whether the system is dark; before the first picture, and again when they have lost it. */
export function useSystemTheme(): void {
  const dispatch = useAppDispatch();
  const { matches, isMediaQuerySupported } = useMediaQuery('(prefers-color-scheme: dark)');
  const isLost = useAppSelector(({ settings }) => settings.user.isMediaQuerySupported === undefined);
  const told = useRef('');
  useLayoutEffect(() => {
    const answer = `${matches} ${isMediaQuerySupported}`;
    if (told.current === answer && !isLost) return;
    told.current = answer;
    dispatch(settingsSetPreferredTheme(matches));
    dispatch(settingsSetValue('isMediaQuerySupported', isMediaQuerySupported));
    if (!isMediaQuerySupported) dispatch(settingsSetValue('useMobileTheme', false));
  }, [dispatch, matches, isMediaQuerySupported, isLost]);
}

/** The page names its language, and the phone's status bar suits the theme. */
export function usePageAttributes(): void {
  const { phone } = useTools();
  const language = useAppSelector((state) => state.language.language);
  const theme = useAppSelector(({ settings }) => settings.user.theme);
  useLayoutEffect(() => {
    document.documentElement.lang = language ?? '';
  }, [language]);
  useLayoutEffect(() => {
    phone.statusBar.setStyle(theme === 'LIGHT' ? 'default' : 'lightContent');
  }, [phone, theme]);
}
