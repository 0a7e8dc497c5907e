import DOMPurify from 'dompurify';
import { useMemo } from 'react';

/** Set by us on links that a screen handles. */
export const LINK_CLASS = 'metadata-link';

const tags = 'p br b strong i em u ul ol li h1 h2 h3 h4 h5 h6 span a'.split(' ');

DOMPurify.addHook('uponSanitizeAttribute', (element, attribute) => {
  if (attribute.attrName === 'class') {
    attribute.attrValue = LINK_CLASS;
    attribute.keepAttr = element.classList.contains(LINK_CLASS);
  }
});

/** Text with formatting and links, and nothing else, whoever wrote it. */
const sanitizeMarkup = (html: string): string =>
  DOMPurify.sanitize(html, {
    ALLOWED_TAGS: tags,
    ALLOWED_ATTR: ['href', 'class'],
    ALLOW_DATA_ATTR: false,
    ALLOW_ARIA_ATTR: false,
    // with a scheme only these; without one the address is relative
    ALLOWED_URI_REGEXP: /^(?:https?:|mailto:|[^a-z]|[a-z+.-]+(?:[^a-z+.\-:]|$))/i,
  });

export interface MarkupProps {
  readonly className?: string;
  readonly html: string;
}

export function Markup({ className, html }: MarkupProps) {
  const content = useMemo(() => ({ __html: sanitizeMarkup(html) }), [html]);
  return <div className={className} dangerouslySetInnerHTML={content} />;
}

const entities: Readonly<Record<string, string>> = {
  '&': '&amp;',
  '<': '&lt;',
  '>': '&gt;',
  '"': '&quot;',
  "'": '&#39;',
};

/** Markup around a value that is plain text: a name with "<i>" in it is read as it is written. */
export const joinMarkup = (before: string, value: string | number, after = ''): string =>
  before + String(value).replace(/[&<>"']/g, (char) => entities[char]!) + after;
