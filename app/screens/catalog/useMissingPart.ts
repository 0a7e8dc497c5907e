import { useEffect, useRef } from 'react';
import { useStore } from 'react-redux';
import type { Dispatchable } from '../../core/tools';
import type { RootState } from '../../core/state';
import { useAppDispatch, useAppSelector } from '../../ui/tools';

const isAsked = ({ catalog: { fetching, errors } }: RootState, key: string) =>
  Boolean(fetching[key] || errors[key]);

/** Loads what a page still lacks, such as after it was left too soon; what has failed waits for the listener. */
export function useMissingPart(key: string, isMissing: boolean, load: () => Dispatchable): void {
  const dispatch = useAppDispatch();
  const { getState } = useStore<RootState>();
  const isToBeLoaded = !useAppSelector((state) => isAsked(state, key)) && isMissing;
  const latest = useRef(load);
  useEffect(() => {
    latest.current = load;
  });
  useEffect(() => {
    // the page may have asked for it since it was drawn
    if (isToBeLoaded && !isAsked(getState(), key)) dispatch(latest.current());
  }, [dispatch, getState, key, isToBeLoaded]);
}
