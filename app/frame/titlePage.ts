import './titlePage.css';
import { useLayoutEffect, useState } from 'react';
import type { Tools } from '../core/tools';
import { navigationResetHeaderVisibility, navigationSetHeaderVisibility } from '../navigation/actions';
import { extractDominantColor } from '../ui/images';
import { useAppDispatch, useAppSelector } from '../ui/tools';

// What the pages that begin with a large cover have in common.

/** The header begins clear above the cover. Whoever fills it says that it floats. */
export function useFloatingHeader(): void {
  const dispatch = useAppDispatch();
  useLayoutEffect(() => {
    dispatch(navigationSetHeaderVisibility(true));
    return () => void dispatch(navigationResetHeaderVisibility());
  }, [dispatch]);
}

/** The cover's colour lights the wall behind the page; a new cover's takes over when it is known. */
export function useCoverLight(color: string | null | undefined): void {
  const isDark = useAppSelector(({ settings }) => settings.user.theme === 'DARK');
  const [shown, setShown] = useState(color);
  if (color && color !== shown) setShown(color);
  useLayoutEffect(() => {
    if (!shown) return undefined;
    const { style } = document.documentElement;
    const name = isDark ? '--detail-bg-color-dark' : '--detail-bg-color';
    style.setProperty(name, shown);
    return () => void style.removeProperty(name);
  }, [shown, isDark]);
}

/** The colour of a cover that has loaded, unless the browser keeps it from being read. */
export async function getCoverColor(
  image: HTMLImageElement | null,
  tools: Tools,
): Promise<string | undefined> {
  try {
    return image ? await extractDominantColor(image, tools) : undefined;
  } catch (error) {
    console.error('Failed to extract dominant color from image:', error);
    return undefined;
  }
}
