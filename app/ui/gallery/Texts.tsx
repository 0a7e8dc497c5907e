import { useState } from 'react';
import { joinMarkup } from '../markup';
import { Badge, Card, Heading, Inset, Separator } from '../layout';
import { Label } from '../Label';
import { TextArea } from '../TextArea';
import { labelStyle, labelType } from '../types';
import { useTranslations } from '../useTranslations';
import { Example } from './Example';

const STORE_TEXT =
  '<p>Seit drei Tagen liegt der <b>Nebel über Brackenfleet</b>, und das Licht brennt.</p><p>Mehr im <a href="/Info">Magazin</a>.</p>';

export function Texts() {
  const words = useTranslations();
  const [html, setHtml] = useState(STORE_TEXT);
  return (
    <>
      <Example title="Text: sizes">
        <div>
          {Object.values(labelType).map((type) => (
            <Label key={type} type={type}>
              {type === 'LARGEST' ? '30:00' : words.folderAddBookToFolderButton}
            </Label>
          ))}
          <Label truncate type="BOLD">
            Die Tochter des Glockengießers von Harmsund und der Nachtbus nach Nirgendkirchen
          </Label>
        </div>
      </Example>
      <Example title="Text: colours, badges">
        <div className="gallery-flow gallery-paper">
          {Object.values(labelStyle).map((style) => (
            <Label key={style} type="BOLD" style={style}>
              {style}
            </Label>
          ))}
        </div>
        <div className="gallery-flow">
          <Badge>Plus</Badge>
          <Badge type="primary">Neu</Badge>
          <Badge type="success">Gratis</Badge>
          <Badge type="warning">Sparpreis</Badge>
          <Badge type="danger">Bald weg</Badge>
          <Badge fontWeight="font-weight-light">{words.libraryListened}</Badge>
        </div>
        <Heading icon="fas fa-user" title={words.accountInfoTitle} />
        <Separator />
        <Inset flexType="HORIZONTAL" flexJustification="BETWEEN">
          <Label>{words.accountLightTheme}</Label>
          <Label>{words.accountDarkTheme}</Label>
        </Inset>
      </Example>
      <Example title="Cards: plain, raised, chosen, a button">
        <Card>{words.folderAddDetail}</Card>
        <Card extraClass="card-shadow">{words.folderAddDetail}</Card>
        <Card extraClass="active">{words.folderAddDetail}</Card>
        <Card extraClass="card-shadow" label={words.accountInfoTitle} onClick={() => {}}>
          <Label type="BOLD">{words.accountLoginRegisterTitle}</Label>
          <Label>{words.accountLoginRegisterSubTitle}</Label>
        </Card>
      </Example>
      <Example title="Markup: what is typed here is shown below">
        <TextArea size={3} value={html} onChange={setHtml} />
        <div id="markup">
          <Label markup>{html}</Label>
          <Label markup>{joinMarkup('<b>', html, '</b>')}</Label>
        </div>
      </Example>
    </>
  );
}
