/**
 * The app's icons: each name with its drawing. A drawing that ends in "-fill" is filled, all others are
 * lines. After a change here run `npx tsx tools/drawings.ts`.
 */
const light = {
  'album-collection': 'cards-three',
  'arrow-left': 'caret-left',
  'arrows-rotate': 'arrows-clockwise',
  bolt: 'lightning',
  bookmark: 'bookmark-simple',
  books: 'books',
  'calendar-alt': 'calendar-blank',
  'calendar-clock': 'calendar-dot',
  'calendar-xmark': 'calendar-x',
  check: 'check',
  'chevron-down': 'caret-down',
  'chevron-up': 'caret-up',
  circle: 'circle',
  'circle-arrow-down': 'arrow-circle-down',
  'circle-exclamation': 'warning-circle',
  'circle-notch': 'circle-notch',
  'circle-plus': 'plus-circle',
  clock: 'clock',
  'cloud-arrow-down': 'cloud-arrow-down',
  comment: 'chat-circle',
  'credit-card-blank': 'credit-card',
  envelope: 'envelope-simple',
  'envelope-open': 'envelope-simple-open',
  'exclamation-circle': 'warning-circle',
  globe: 'globe-simple',
  'headphones-simple': 'headphones',
  heart: 'heart',
  'info-circle': 'info',
  key: 'key',
  mobile: 'device-mobile',
  pencil: 'pencil-simple',
  redo: 'arrow-clockwise',
  search: 'magnifying-glass',
  square: 'square',
  star: 'star',
  stopwatch: 'timer',
  'sync-alt': 'arrows-clockwise',
  'thumbs-down': 'thumbs-down',
  'thumbs-up': 'thumbs-up',
  times: 'x',
  trophy: 'trophy',
  'trophy-alt': 'trophy',
  user: 'user',
} as const;

const solid = {
  'album-collection': 'cards-three-fill',
  'angle-down': 'caret-down',
  archive: 'package',
  'arrow-circle-left': 'caret-left',
  'arrow-circle-right': 'caret-right',
  'arrow-down': 'arrow-down',
  'arrow-left': 'arrow-left',
  'arrow-right': 'arrow-right',
  'arrow-right-from-bracket': 'sign-out',
  'arrow-up-arrow-down': 'arrows-down-up',
  bars: 'list',
  bolt: 'lightning-fill',
  book: 'book-open',
  bookmark: 'bookmark-simple-fill',
  books: 'books-fill',
  broom: 'broom',
  brush: 'paint-brush-fill',
  'caret-square-down': 'arrow-line-down',
  'caret-square-up': 'arrow-line-up',
  'cart-shopping': 'shopping-cart-simple',
  check: 'check-bold',
  'check-circle': 'check-circle-fill',
  'check-square': 'check-square-fill',
  'chevron-down': 'caret-down',
  'chevron-left': 'caret-left',
  'chevron-up': 'caret-up',
  child: 'baby-fill',
  'circle-arrow-down': 'arrow-circle-down-fill',
  'circle-check': 'check-circle',
  'circle-notch': 'circle-notch',
  'circle-plus': 'plus-circle-fill',
  'circle-small': 'dot-outline-fill',
  'circle-xmark': 'x-circle-fill',
  clock: 'clock-fill',
  'cloud-download': 'cloud-arrow-down-fill',
  cog: 'gear-six-fill',
  coins: 'coins-fill',
  'credit-card-blank': 'credit-card-fill',
  dolly: 'hard-drives',
  ellipsis: 'dots-three',
  'ellipsis-vertical': 'dots-three-vertical',
  envelope: 'envelope-simple-fill',
  'envelope-open': 'envelope-simple-open-fill',
  'exclamation-circle': 'warning-circle-fill',
  'file-arrow-down': 'file-arrow-down',
  'file-export': 'export',
  'file-text': 'file-text',
  'grid-2': 'squares-four',
  'headphones-simple': 'headphones-fill',
  heart: 'heart-fill',
  info: 'info',
  'info-circle': 'info-fill',
  key: 'key-fill',
  list: 'list-bullets',
  'list-ul': 'list-bullets',
  'magnifying-glass': 'magnifying-glass',
  'magnifying-glass-chart': 'list-magnifying-glass',
  'magnifying-glass-plus': 'magnifying-glass-plus',
  minus: 'minus',
  'minus-circle': 'minus-circle',
  'mobile-screen': 'device-mobile',
  'mobile-screen-button': 'device-mobile',
  moon: 'moon-fill',
  'paper-plane': 'paper-plane-tilt',
  paperclip: 'paperclip',
  pause: 'pause-fill',
  'pause-circle': 'pause-circle-fill',
  pencil: 'pencil-simple',
  play: 'play-fill',
  'play-circle': 'play-circle-fill',
  plus: 'plus',
  'plus-circle': 'plus-circle',
  podcast: 'microphone',
  'puzzle-piece': 'puzzle-piece-fill',
  redo: 'arrow-clockwise',
  repeat: 'repeat',
  rotate: 'arrows-clockwise',
  'rotate-right': 'arrow-clockwise',
  'sd-card': 'sim-card',
  'shopping-basket': 'basket',
  'shopping-cart': 'shopping-cart-simple',
  'sign-in': 'sign-in',
  sliders: 'sliders-horizontal',
  'sort-down': 'caret-down-fill',
  'square-minus': 'minus-square',
  star: 'star-fill',
  'star-half-alt': 'star-half-fill',
  stethoscope: 'stethoscope',
  stopwatch: 'timer-fill',
  'sync-alt': 'arrows-clockwise',
  'thumbs-up': 'thumbs-up-fill',
  times: 'x',
  'times-circle': 'x-circle',
  trash: 'trash',
  'trash-alt': 'trash',
  'trash-can': 'trash',
  'trash-list': 'trash-simple',
  undo: 'arrow-counter-clockwise',
  user: 'user-fill',
  'user-cog': 'user-gear-fill',
  'user-plus': 'user-plus',
  'user-slash': 'user-minus',
  'volume-low': 'speaker-low',
  xmark: 'x',
} as const;

const thin = {
  'angle-down': 'caret-down',
  'angle-right': 'caret-right',
  'arrow-rotate-left': 'arrow-counter-clockwise',
  'arrow-rotate-right': 'arrow-clockwise',
  backward: 'skip-back',
  forward: 'skip-forward',
} as const;

const regular = {
  'calendar-days': 'calendar-dots',
  circle: 'circle',
  'dot-circle': 'radio-button-fill',
} as const;

const brands = {
  'app-store-ios': 'app-store-logo',
  'google-play': 'google-play-logo-fill',
} as const;

const styles = { fal: light, fas: solid, fat: thin, far: regular, fab: brands, fa: solid };

/**
 * The icons of the frame and of the library, with which the app opens. The drawings of all others are
 * fetched right after the first picture.
 */
export const firstIcons = [
  'fal fa-album-collection',
  'fal fa-books',
  'fal fa-circle-notch',
  'fal fa-cloud-arrow-down',
  'fal fa-headphones-simple',
  'fal fa-user',
  'fas fa-album-collection',
  'fas fa-arrow-up-arrow-down',
  'fas fa-books',
  'fas fa-check-circle',
  'fas fa-chevron-left',
  'fas fa-circle-arrow-down',
  'fas fa-circle-notch',
  'fas fa-cloud-download',
  'fas fa-ellipsis',
  'fas fa-envelope',
  'fas fa-exclamation-circle',
  'fas fa-headphones-simple',
  'fas fa-info-circle',
  'fas fa-magnifying-glass',
  'fas fa-pause',
  'fas fa-play',
  'fas fa-sign-in',
  'fas fa-sliders',
  'fas fa-times',
  'fas fa-user',
  'fas fa-user-cog',
] as const;

/** What an unknown icon shows. */
const UNKNOWN = 'dot-outline-fill';

/** Every registered icon text with its drawing. */
export const registry: ReadonlyMap<string, string> = new Map(
  Object.entries(styles).flatMap(([style, icons]) =>
    Object.entries(icons).map(([name, drawing]) => [`${style} fa-${name}`, drawing] as const),
  ),
);

/** An icon text as style and name; neither where it is missing. */
export function getIconTypeName(icon: unknown): { type?: string; name?: string } {
  if (typeof icon !== 'string' || !icon) return {};
  const [type, name] = icon.split(' ');
  return { type, name: name?.slice('fa-'.length) };
}

export function drawingOf(icon: unknown): string {
  const { type, name } = getIconTypeName(icon);
  return registry.get(`${type} fa-${name}`) ?? UNKNOWN;
}
