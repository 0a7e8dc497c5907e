import { createRef } from 'react';
import type { Clock } from '../../phone';
import type { StoreAccess } from '../core/tools';
import { navigationSetHeaderVisibility } from '../navigation/actions';
import { isTitlePage } from '../navigation/types';
import { throttle } from '../ui/helpers';
import { getHeaderPositions, headerLook, LOOK_EVERY } from './measures';

/** The header above a large cover: clear at first, it closes while the cover and the title scroll under it. */
export function createFloatingHeader({ dispatch, getState }: StoreAccess, clock: Clock) {
  const imgContainerRef = createRef<HTMLElement>();
  const nameRef = createRef<HTMLElement>();
  return {
    imgContainerRef,
    nameRef,

    /** The page has been scrolled. */
    follow: throttle(
      () => {
        const { navigation } = getState();
        if (!isTitlePage(navigation)) return; // left meanwhile
        const look = headerLook(navigation, getHeaderPositions(), {
          imageTop: imgContainerRef.current?.getBoundingClientRect().top,
          nameBottom: nameRef.current?.getBoundingClientRect().bottom,
        });
        if (!look) return;
        const is = (name: typeof look) => (look === name ? true : undefined);
        dispatch(navigationSetHeaderVisibility(is('isTransparent'), is('isSemiTransparent'), is('isFull')));
      },
      LOOK_EVERY,
      clock,
    ),
  };
}
