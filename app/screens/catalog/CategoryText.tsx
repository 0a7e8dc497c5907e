import './CategoryText.css';
import { useLayoutEffect, useMemo, useRef, useState } from 'react';
import { openUrlInCatalog } from '../../catalog/navigations';
import type { CatalogLinkTarget } from '../../catalog/types';
import { Button } from '../../ui/Button';
import { Label } from '../../ui/Label';
import { LINK_CLASS } from '../../ui/markup';
import { useAppDispatch } from '../../ui/tools';
import { useTranslations } from '../../ui/useTranslations';
import { addClassNameToLinks, removeTargetAttribute } from '../../words/strings';

const MOST_LINES = 3; // of a text that is shown whole

/** Whether each long text was left unfolded: seen again it stands as before, or the page below would move. */
const longTexts = new Map<string, boolean>();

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
  const [isLong, setIsLong] = useState(() => longTexts.has(html));
  const [isOpen, setIsOpen] = useState(() => longTexts.get(html) ?? false);
  const markup = useMemo(() => addClassNameToLinks(removeTargetAttribute(html), LINK_CLASS), [html]);
  useLayoutEffect(() => {
    if (!text.current) return;
    const lineHeight = parseInt(getComputedStyle(text.current).lineHeight, 10);
    if (text.current.offsetHeight / lineHeight <= MOST_LINES) return;
    if (!longTexts.has(html)) longTexts.set(html, false);
    setIsLong(true);
  }, [html]);
  const toggle = () => {
    longTexts.set(html, !isOpen);
    setIsOpen(!isOpen);
  };

  return (
    <div className="category-text">
      {isLong && !isOpen ? (
        <p className="lc-2">{getPlainText(html)}</p>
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
          onClick={toggle}
        />
      )}
    </div>
  );
}
