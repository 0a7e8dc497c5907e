import './BookWords.css';
import { use, type ReactNode, type Ref } from 'react';
import { TitleLevel } from './headings';
import { classNames } from './helpers';

export interface BookWordsProps {
  readonly kind?: ReactNode;
  readonly name: string | undefined;
  readonly author?: string; // an empty one keeps its line, so that rows stand alike; the narrator's too
  readonly narrator?: string;
  readonly look?: 'ROW' | 'CARD' | 'PAGE'; // the name has one line, two lines, or as many as it needs on a page
  readonly heading?: 'h1' | 'span'; // none: as the list has it; a button holds no heading
  readonly nameRef?: Ref<HTMLHeadingElement>;
  readonly extraClass?: string;
  readonly children?: ReactNode; // below them
}

const LONG_NAME = 50; // characters that fill about three lines of a page

/** What a title is and is called, and who wrote and reads it: wherever books or podcasts stand. */
export function BookWords(props: BookWordsProps) {
  const { kind, name, author, narrator, nameRef, extraClass, children } = props;
  const title = use(TitleLevel) === 2 ? 'h2' : 'h3';
  const { look = 'ROW', heading: Name = title } = props;
  const Box = Name === 'span' ? 'span' : 'div';
  const isLong = look === 'PAGE' && (name?.length ?? 0) > LONG_NAME;
  return (
    <Box className={classNames('words', `words-${look.toLowerCase()}`, isLong && 'words-long', extraClass)}>
      {kind !== undefined && <span className="words-kind">{kind}</span>}
      <Name className="words-name" ref={nameRef}>
        {name}
      </Name>
      {author !== undefined && <span className="words-author">{author}</span>}
      {narrator !== undefined && <span className="words-narrator">{narrator}</span>}
      {children}
    </Box>
  );
}
