import { useEffect, useLayoutEffect, useRef, useState, type ReactNode } from 'react';
import { getScroller } from '../../ui/names';
import { useIsNear } from '../../ui/useIsNear';

const ROW = 6.5; // rem that an episode takes with its gap, mostly

interface PlaylistPartProps {
  readonly size: number; // in episodes
  readonly isWanted: boolean; // wherever the window is
  readonly children: ReactNode;
}

/** A part of a long playlist; until it comes near the window it only takes the room. */
export function PlaylistPart({ size, isWanted, children }: PlaylistPartProps) {
  const part = useRef<HTMLDivElement>(null);
  const isNear = useIsNear(part);
  const [isDrawn, setIsDrawn] = useState(isWanted);
  if (!isDrawn && (isNear || isWanted)) setIsDrawn(true);

  const room = useRef(0); // px
  useLayoutEffect(() => {
    if (!isDrawn || !room.current || CSS.supports('overflow-anchor', 'auto')) return;
    // in Safari what is read would move when something above it grows
    const scroller = getScroller(part.current!);
    const { top, height } = part.current!.getBoundingClientRect();
    if (top < scroller.getBoundingClientRect().top) scroller.scrollTop += height - room.current;
  }, [isDrawn]);
  useEffect(() => void (room.current = part.current!.offsetHeight), []);

  return (
    <div ref={part} className="playlist" style={isDrawn ? undefined : { height: `${size * ROW}rem` }}>
      {isDrawn && children}
    </div>
  );
}
