import './CategoryText.css';
import { useLayoutEffect, useMemo, useRef, useState } from 'react';
import { catalogSetTextOpen } from '../../catalog/creators';
import { openUrlInCatalog } from '../../catalog/pages/navigations';
import type { CatalogLinkTarget } from '../../server/types';
import { Button } from '../../ui/Button';
import { Label } from '../../ui/Label';
import { LINK_CLASS } from '../../ui/markup';
import { useAppDispatch } from '../../ui/tools';
import { useTranslations } from '../../ui/useTranslations';
import { addClassNameToLinks, removeTargetAttribute } from '../../words/strings';

const MOST_LINES = 3; // of a text that is shown whole

/** The words alone of each long text: seen again it stands folded at once, or the page below would move. */
const longTexts = new Map<string, string>();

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
  readonly isOpen?: boolean;
}

/** What the store says about a list; a long text is folded. */
export function CategoryText({ html, targets = [], isOpen = false }: CategoryTextProps) {
  const dispatch = useAppDispatch();
  const { catalogMoreLines, catalogLessLines } = useTranslations();
  const text = useRef<HTMLDivElement>(null);
  const [words, setWords] = useState(() => longTexts.get(html));
  const isLong = words !== undefined;
  const isFolded = isLong && !isOpen;
  const markup = useMemo(
    () => (isFolded ? '' : addClassNameToLinks(removeTargetAttribute(html), LINK_CLASS)),
    [html, isFolded],
  );
  useLayoutEffect(() => {
    if (!text.current || longTexts.has(html)) return;
    const lineHeight = parseInt(getComputedStyle(text.current).lineHeight, 10);
    if (text.current.offsetHeight / lineHeight <= MOST_LINES) return;
    longTexts.set(html, getPlainText(html));
    setWords(longTexts.get(html));
  }, [html]);

  return (
    <div className="category-text">
      {isFolded ? (
        <p className="lc-2">{words}</p>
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
      {isLong && (
        <Button
          type="LINK"
          style="BLUE"
          icon={isOpen ? 'fal fa-chevron-up' : 'fal fa-chevron-down'}
          title={isOpen ? catalogLessLines : catalogMoreLines}
          expanded={isOpen}
          onClick={() => dispatch(catalogSetTextOpen(!isOpen))}
        />
      )}
    </div>
  );
}
