import './NewEpisodes.css';
import { useTranslations } from '../../ui/useTranslations';
import { withBold } from '../library/Tile';
import { getNewEpisodesText } from '../library/tiles';

export function NewEpisodes({ count }: { readonly count: number | undefined }) {
  const texts = useTranslations();
  return count ? <p className="new-episodes">{withBold(getNewEpisodesText(count, texts))}</p> : null;
}
