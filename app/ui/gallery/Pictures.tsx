import { useRef, useState } from 'react';
import { BookImage } from '../BookImage';
import { BookVisualProgress } from '../BookVisualProgress';
import { BookWords } from '../BookWords';
import { CircularProgress, ContainerButton, ImageButton, SelectButton } from '../buttons';
import { extractDominantColor } from '../images';
import { useTools } from '../tools';
import { bookImageSize } from '../types';
import { Example } from './Example';

const COVER = '/media/covers/3.jpg';
const ranges = [
  { start: 1200, end: 3600, total: 2400 },
  { start: 3600, end: 4200, total: 600, current: true },
  { start: 7000, end: 9000, total: 2000 },
] as const;
const book = { RemainingLength: 5000, TotalLength: 10000, DownloadedRanges: ranges };

export function Pictures() {
  const tools = useTools();
  const image = useRef<HTMLImageElement>(null);
  const [color, setColor] = useState('');
  return (
    <>
      <Example title="Covers" wide>
        <div className="gallery-flow">
          {Object.values(bookImageSize).map((size) => (
            <div key={size} className={size === 'FULL' ? 'gallery-tile' : ''}>
              <BookImage book={{}} imgSrc={COVER} size={size} rounded shadow />
            </div>
          ))}
          <BookImage
            book={{ ImageUrl: location.origin + COVER, Purchased: true }}
            roundedTop
            purchasedOverlay
          />
          <BookImage book={{}} rounded shadow />
          <BookImage
            book={{}}
            imgSrc={COVER}
            rounded
            label="Cover"
            onClick={() => {}}
            imgRef={image}
            handleLoad={async () => setColor(await extractDominantColor(image.current!, tools))}
          />
          <span id="dominant" style={{ background: color, padding: 'var(--space-4)' }}>
            {color}
          </span>
        </div>
      </Example>
      <Example title="What a book is called">
        {(['ROW', 'CARD', 'PAGE'] as const).map((look) => (
          <BookWords
            key={look}
            kind="Audiobook"
            name="Die Tochter des Glockengießers von Harmsund"
            author="Bertine Oldenkropp"
            narrator="Runa Selkenbrandt"
            look={look}
          />
        ))}
      </Example>
      <Example title="Progress">
        <BookVisualProgress {...book} hideDownloadProgress useThinProgress />
        <BookVisualProgress {...book} hideDownloadProgress useColoredProgress />
        <BookVisualProgress {...book} useThinProgress useColoredProgress />
        <BookVisualProgress
          {...book}
          hideListenedProgress
          displayCurrentDownload
          useThinProgress
          useColoredProgress
        />
        <BookVisualProgress {...book} />
      </Example>
      <Example title="Small buttons">
        <div className="gallery-flow">
          <CircularProgress progress={0} title="0 %" />
          <CircularProgress progress={42.6} title="43 %" />
          <CircularProgress progress={100} title="100 %" />
          <CircularProgress progress={64} small title="64 %" />
          <SelectButton label="Select" />
          <ContainerButton className="press-blue" onClick={() => {}}>
            Jorun Haverstedt
          </ContainerButton>
          <div style={{ width: '5rem' }}>
            <ImageButton src={COVER} label="Cover" onClick={() => {}} />
          </div>
        </div>
      </Example>
    </>
  );
}
