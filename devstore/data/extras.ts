/*
 * Supplies optional page data for two books, picked by their fixed ids from books.ts; other ids
 * yield an empty object, not undefined. Translated texts are handed to say in German and English
 * along with the view.
 */
import { absolute, say, type View } from '../store.ts';
import type { Words } from '../types.ts';

/** What the catalogue's page of a few books shows besides. */
export function extrasOf(bookId: number, seen: View): Record<string, unknown> {
  const words = (de: string, en: string) => say({ de, en } satisfies Words, seen);
  if (bookId === 20)
    return {
      Blogshow: 'YesForSubscribersOnly',
      BlogshowInfo: `<p>${words('Nur für Abonnenten', 'For subscribers only')}: <a href="/de/Info/Plus">${words('So geht es', 'How it works')}</a>.</p>`,
      BlogshowInfoUrlDetails: [{ Id: 1, Name: 'Plus', Type: 'Plus', OriginalUrl: '/de/Info/Plus' }],
    };
  // The two rankings differ in shape: the first has a position alone, the second a genre as well,
  // so code that reads the list has to treat Genre as optional.
  if (bookId === 21)
    return {
      ExtraAction: {
        Detail: `<p>${words('Zu diesem Buch gibt es vierzig Karten.', 'Forty maps belong to this book.')}</p>`,
        Icon: 'fas fa-star',
        Title: words('Karten ansehen', 'See the maps'),
        Url: absolute(`/${seen.language}/Info/News`, seen),
      },
      Badges: [
        { Title: words('Neu', 'New'), Class: 'success' },
        { Title: words('Tipp', 'Our tip'), Class: 'primary' },
      ],
      Rankings: [
        { Position: 4 },
        { Position: 1, Genre: { Id: 6, Name: words('Sachbuch', 'Non-fiction'), Url: '/Genre/6' } },
      ],
      Rewards: [{ Title: words('Goldener Kompass', 'Golden Compass') }, { Title: 'Prix du Nulle Part' }],
    };
  return {};
}
