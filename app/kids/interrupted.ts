import { libraryFilterType, viewTypes } from '../library/constants';
import type { UserSettings } from '../settings/types';

/**
 * Beginning and ending kids mode write two files, between which the app may have been ended. What kids.json says
 * holds: a child finds its own books alone, a parent everything as it was.
 */
export function inStepWithKidsMode(
  settings: Partial<UserSettings>,
  isKidsMode: boolean,
): Partial<UserSettings> {
  const { kidsModePrevFilterType, kidsModePrevViewType, kidsModePrevSpeed } = settings;
  const isStarted = settings.bookFilter === libraryFilterType.KIDS;
  if (isKidsMode ? isStarted : !kidsModePrevFilterType) return settings;
  const bookFilter = kidsModePrevFilterType ?? settings.bookFilter;
  const viewType = kidsModePrevViewType ?? settings.viewType;
  const speed = kidsModePrevSpeed ?? settings.speed;
  return isKidsMode
    ? {
        ...settings,
        bookFilter: libraryFilterType.KIDS,
        viewType: viewTypes.GRID_VIEW,
        speed: 1,
        kidsModePrevFilterType: bookFilter,
        kidsModePrevViewType: viewType,
        kidsModePrevSpeed: speed,
      }
    : {
        ...settings,
        bookFilter,
        viewType,
        speed,
        kidsModePrevFilterType: null,
        kidsModePrevViewType: null,
        kidsModePrevSpeed: null,
      };
}
