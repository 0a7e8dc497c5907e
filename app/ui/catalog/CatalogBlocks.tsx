import { getCatalogNavigations } from '../../catalog/pages/navigations';
import type { CatalogBlockRecord } from '../../server/types';
import { useAppDispatch, useAppSelector } from '../tools';
import { Banners } from './Banners';
import { Carousel } from './Carousel';
import { CatalogList } from './CatalogList';

type OnOpen = (id: number, type: string) => void;

interface BlockProps {
  readonly block: CatalogBlockRecord;
  readonly index: number;
  readonly onOpen?: OnOpen;
}

function Block({ block, index, onOpen }: BlockProps) {
  const dispatch = useAppDispatch();
  const hasTags = useAppSelector(({ settings }) => settings.app?.enableCatalogTags);
  const { Type = '', Id = 1, Name = '', Url, Books, Banners: banners, Interval, Links } = block;
  if (Type === 'Banners')
    return <Banners id={index} banners={banners} interval={Interval} onClick={onOpen} />;
  if (Type === 'Links') return <CatalogList links={Links} onClick={onOpen} />;
  if (Type === 'Tag' && !hasTags) return null;
  const showAll = Url ? getCatalogNavigations(Id, Name, Type, Url, dispatch) : undefined;
  return (
    <Carousel categoryName={Name} books={Books} displayShowAll={Boolean(showAll)} onClickShowAll={showAll} />
  );
}

export interface CatalogBlocksProps {
  readonly blocks: readonly CatalogBlockRecord[];
  readonly onOpen?: OnOpen; // before the target of a banner or link opens
}

/** What the store puts on a page: banners, links and shelves. */
export const CatalogBlocks = ({ blocks, onOpen }: CatalogBlocksProps) =>
  blocks.map((block, index) => <Block key={index} block={block} index={index} onOpen={onOpen} />);
