import { action } from '../core/actions';

export const markMessageAsRead = (id: number) => action('MARK_MESSAGE_AS_READ', { id });
export const markAllMessagesAsRead = () => action('MARK_ALL_MESSAGES_AS_READ');
export const setCatalogDate = (id: number) => action('SET_CATALOG_DATE', { id });
export const setBrowserDate = (id: number) => action('SET_BROWSER_DATE', { id });
