import './CategoryText.css';
import { useCallback, useLayoutEffect, useMemo, useRef, useState } from 'react';
import { openUrlInCatalog } from '../../catalog/navigations';
import type { CatalogLinkTarget } from '../../catalog/types';
import { Button } from '../../ui/Button';
import { Label } from '../../ui/Label';
import { LINK_CLASS } from '../../ui/markup';
import { useAppDispatch } from '../../ui/tools';
import { useTranslations } from '../../ui/useTranslations';
import { addClassNameToLinks, removeTargetAttribute } from '../../words/strings';

const MOST_LINES = 3; // of a text that is shown whole

interface LongText {
  readonly words: string; // alone, as they stand folded
  readonly isOpen: boolean;
}

/** Each long text as it was left: seen again it stands as before, or the page below would move. */
const longTexts = new Map<string, LongText>();

/** The words alone. In a document of its own nothing is loaded and nothing runs. */
function getPlainText(html: string): string {
  const { body } = new DOMParser().parseFromString(html, 'text/html');
  for (const code of body.querySelectorAll('script, style')) code.remove();
  for (const end of body.querySelectorAll('p, br, li, div, h1, h2, h3, h4, h5, h6')) end.after(' ');
  return (body.textContent ?? '').replace(/\s+/g, ' ').trim();
}

export interface CategoryTextProps {
  readonly html: string;
  readonly targets?: readonly CatalogLinkTarget[]; // of its links; without any they open outside
}

/** What the store says about a list; a long text is folded. */
export function CategoryText({ html, targets = [] }: CategoryTextProps) {
  const dispatch = useAppDispatch();
  const { catalogMoreLines, catalogLessLines } = useTranslations();
  const text = useRef<HTMLDivElement>(null);
  const [long, setLong] = useState(() => longTexts.get(html));
  const isFolded = long?.isOpen === false;
  const markup = useMemo(
    () => (isFolded ? '' : addClassNameToLinks(removeTargetAttribute(html), LINK_CLASS)),
    [html, isFolded],
  );
  const keep = useCallback(
    (long: LongText) => {
      longTexts.set(html, long);
      setLong(long);
    },
    [html],
  );
  useLayoutEffect(() => {
    if (!text.current || longTexts.has(html)) return;
    const lineHeight = parseInt(getComputedStyle(text.current).lineHeight, 10);
    if (text.current.offsetHeight / lineHeight > MOST_LINES)
      keep({ words: getPlainText(html), isOpen: false });
  }, [html, keep]);

  return (
    <div className="category-text">
      {isFolded ? (
        <p className="lc-2">{long.words}</p>
      ) : (
        <div
          ref={text}
          onClick={({ nativeEvent }) =>
            targets.length > 0 && openUrlInCatalog(nativeEvent, targets, dispatch)
          }
        >
          <Label markup padding="NONE">
            {markup}
          </Label>
        </div>
      )}
      {long && (
        <Button
          type="LINK"
          style="BLUE"
          icon={long.isOpen ? 'fal fa-chevron-up' : 'fal fa-chevron-down'}
          title={long.isOpen ? catalogLessLines : catalogMoreLines}
          expanded={long.isOpen}
          onClick={() => keep({ ...long, isOpen: !long.isOpen })}
        />
      )}
    </div>
  );
}
