import { action } from '../core/actions';
import type { ModalType } from '../dialogs/types';

/** Where rating or review was opened, and where the way back leads. */
export type RatingOrigin = 'CATALOG' | 'LIBRARY' | 'PLAYER' | Extract<ModalType, 'MODAL_PLAYER_LISTENED'>;
export type ReviewOrigin = Exclude<RatingOrigin, 'PLAYER'>;

declare module '../core/actions' {
  interface Actions {
    OPEN_RATING: { readonly bookId: number; readonly section: RatingOrigin };
    OPEN_REVIEW: { readonly bookId: number; readonly section: ReviewOrigin };
    CATALOG_SET_SELECTED_BOOK: { readonly bookId: number; readonly name: string };
    CATALOG_SET_SELECTED_CATEGORY: {
      readonly id: number;
      readonly name: string;
      readonly url?: string;
      readonly type: string;
    };
    CATALOG_SET_SELECTED_PODCAST: { readonly id: number; readonly name: string };
  }
}

export const openRating = (bookId: number, section: RatingOrigin) =>
  action('OPEN_RATING', { bookId, section });
export const openReview = (bookId: number, section: ReviewOrigin) =>
  action('OPEN_REVIEW', { bookId, section });
export const catalogSetSelectedBook = (bookId: number, name: string) =>
  action('CATALOG_SET_SELECTED_BOOK', { bookId, name });
export const catalogSetSelectedCategory = (id: number, name: string, url: string | undefined, type: string) =>
  action('CATALOG_SET_SELECTED_CATEGORY', { id, name, url, type });
export const catalogSetSelectedPodcast = (id: number, name: string) =>
  action('CATALOG_SET_SELECTED_PODCAST', { id, name });
