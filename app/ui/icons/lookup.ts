import { comesLater } from '../../core/lateParts';
import { drawings, names } from './drawings';

/** What an unknown icon shows. */
const UNKNOWN = 'dot-outline-fill';

let isComplete = false;

/** Brings the icons that the first picture does without. */
export const fetchIcons = comesLater(async () => {
  const more = await import('./moreDrawings');
  Object.assign(drawings, more.drawings);
  Object.assign(names, more.names);
  isComplete = true;
});

/** An icon text as style and name; neither where it is missing. */
export function getIconTypeName(icon: unknown): { type?: string; name?: string } {
  if (typeof icon !== 'string' || !icon) return {};
  const [type, name] = icon.split(' ');
  return { type, name: name?.slice('fa-'.length) };
}

export function isKnownIcon(icon: unknown): boolean {
  const { type, name } = getIconTypeName(icon);
  return `${type} fa-${name}` in names;
}

/** The icon's drawing, or the line of a filled one; nothing while it has not come yet. */
export function findDrawing(icon: unknown, outline = false): { isLine: boolean; path: string } | undefined {
  const { type, name } = getIconTypeName(icon);
  const drawing = names[`${type} fa-${name}`] ?? (isComplete || !icon ? UNKNOWN : '');
  const shown = outline ? drawing.replace(/-fill$/, '') : drawing;
  const path = drawings[shown];
  return path === undefined ? undefined : { isLine: !/-(fill|bold)$/.test(shown), path };
}
