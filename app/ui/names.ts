/**
 * Names by which other code finds an element on the page. They only say what an element is: no style
 * sheet uses them.
 */
export const lookUp = {
  headerButton: 'header-button',
  buttonPlaceholder: 'button-placeholder',
  footerButtonTitle: 'footer-button-title',
  bookItem: 'book-item',
  podcastItem: 'podcast-item',
  detailBackground: 'detail-bg',
  refreshContainer: 'refresh-container',
  bottomSheet: 'bottom-sheet', // both menus
  selectMenu: 'select-menu', // the second of them
  dialogBody: 'modal-detail-center-container',
  bannerContainer: 'banner-container', // also with "-" and the banner's id
  carouselItem: 'carousel-item', // with data-index
  progressBar: 'progress-bar',
  loadBar: 'load-bar',
} as const;

/** The same for elements that there is only one of. */
export const lookUpId = {
  listControl: 'list-control',
  listControlWrapper: 'list-control-wrapper',
  filterSortSheet: 'filter-sort-sheet',
  plusTimer: 'plus-timer',
  loginForm: 'login-form',
  folderName: 'folder-name',
  notification: 'notification',
  tabBar: 'tab-bar',
} as const;

/** What scrolls: the page, or a dialog above it. */
export const getScroller = (part: Element): Element => part.closest(`article, .${lookUp.dialogBody}`)!;
