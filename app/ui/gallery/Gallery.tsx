import './gallery.css';
import { Button } from '../Button';
import { Icon } from '../icons/Icon';
import { registry } from '../icons/registry';
import { buttonSize, buttonStyle, buttonType } from '../types';
import { useTranslations } from '../useTranslations';
import { Catalog } from './Catalog';
import { Example, Forced } from './Example';
import { Fields } from './Fields';
import { Pictures } from './Pictures';
import { Texts } from './Texts';

// "fa" is another word for "fas"
const icons = [...registry.keys()].filter((icon) => !icon.startsWith('fa '));

/** Every control in every type, style, size and state. */
export function Gallery() {
  return (
    <main className="gallery">
      <h1 className="gallery-title">All controls</h1>
      <div className="gallery-columns">
        <Texts />
        <Buttons />
        <Fields />
        <Pictures />
        <Catalog />
        <Example title="Icons" wide>
          <div className="gallery-icons">
            {icons.map((icon) => (
              <span key={icon}>
                <Icon icon={icon} />
                {icon}
              </span>
            ))}
          </div>
        </Example>
      </div>
    </main>
  );
}

function Buttons() {
  const words = useTranslations();
  const login = { type: 'FULL', style: 'GREEN', title: words.accountLoginAction } as const;
  return (
    <>
      <Example title="Buttons: every type in every style" wide>
        {Object.values(buttonType).map((type) => (
          <div key={type} className="gallery-matrix">
            {Object.values(buttonStyle).map((style) => (
              <Button
                key={style}
                type={type}
                style={style}
                title={words.libraryTabFolders}
                icon={
                  type === 'ICON' || type === 'CLOSE'
                    ? 'fas fa-trash'
                    : type === 'SECONDARY'
                      ? 'fal fa-bookmark'
                      : undefined
                }
                textless={type === 'CLOSE'}
              />
            ))}
          </div>
        ))}
      </Example>
      <Example title="At rest, pressed, focused, busy, disabled">
        <Button {...login} icon="fas fa-sign-in" />
        <Forced state="active">
          <Button {...login} icon="fas fa-sign-in" />
        </Forced>
        <Forced state="focus focus-visible">
          <Button {...login} icon="fas fa-sign-in" />
        </Forced>
        <Button {...login} title={words.accountLoginProgress} busy disabled />
        <Button {...login} icon="fas fa-sign-in" disabled />
        <div className="gallery-flow">
          <Button type="ICON" icon="fas fa-ellipsis" title="Menu" />
          <Forced state="active">
            <Button type="ICON" icon="fas fa-ellipsis" title="Menu" />
          </Forced>
          <Forced state="focus focus-visible">
            <Button type="ICON" icon="fas fa-ellipsis" title="Menu" />
          </Forced>
          <Button type="ICON" icon="fas fa-ellipsis" title="Menu" disabled />
          <Button type="LINK" style="BLUE" title={words.accountForgottenPass} />
          <Forced state="active">
            <Button type="LINK" style="BLUE" title={words.accountForgottenPass} />
          </Forced>
        </div>
      </Example>
      <Example title="Sizes">
        {Object.values(buttonSize).map((size) => (
          <Button key={size} type="FULL" size={size} title={words.folderAddBookToFolderButton} />
        ))}
        <Button
          type="WHITE"
          style="BLUE"
          icon="fas fa-user-plus"
          title="Zur Warteliste des Glockengießers von Harmsund hinzufügen"
        />
      </Example>
    </>
  );
}
