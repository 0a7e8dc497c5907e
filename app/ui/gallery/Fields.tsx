import { useState } from 'react';
import { Button } from '../Button';
import { CheckBox, Radio } from '../CheckBox';
import { ButtonGroup, DropDown } from '../choices';
import { Control, Form, FormLabel } from '../Form';
import { PinDigitInput } from '../PinDigitInput';
import { SearchBar } from '../SearchBar';
import { SegmentedControl, TabBar, TabButton } from '../tabs';
import { TextArea } from '../TextArea';
import { TextBox } from '../TextBox';
import { textAreaSize } from '../types';
import { useTranslations } from '../useTranslations';
import { Example, Forced } from './Example';

const tabs = [
  { type: 'INFO', translation: 'libraryTabInfo' },
  { type: 'FOLDERS', translation: 'libraryTabFolders' },
] as const;
const segments = [
  { type: 'ALL', translation: 'libraryTabAll' },
  { type: 'FOLDERS', translation: 'libraryTabFolders' },
] as const;
const minutes = [5, 10, 15, 30, 60].map((value) => ({ value }));
const themes = [
  { value: 'LIGHT', translation: 'accountLightTheme' },
  { value: 'DARK', translation: 'accountDarkTheme' },
];
const countries = [
  { id: 1, name: 'Österreich' },
  { id: 2, name: 'Deutschland' },
  { id: 3, name: 'Vereinigtes Königreich Großbritannien und Nordirland' },
];

export function Fields() {
  const words = useTranslations();
  const [tab, setTab] = useState<string>('INFO');
  const [segment, setSegment] = useState<string>('ALL');
  const [minute, setMinute] = useState(30);
  const [theme, setTheme] = useState('LIGHT');
  const [country, setCountry] = useState('2');
  const [checked, setChecked] = useState(true);
  return (
    <>
      <Example title="Form">
        <LoginForm />
      </Example>
      <Example title="Fields: invalid, disabled, focused">
        <Control title={words.accountLoginEmail} isValid={false} validationMessage={words.accountLoginFailed}>
          <TextBox type="EMAIL" value="mara@quellmoor" onChange={() => {}} />
        </Control>
        <Control title={words.accountLoginEmail}>
          <TextBox type="EMAIL" value="mara@quellmoor.test" onChange={() => {}} disabled />
        </Control>
        <Forced state="focus">
          <Control title={words.folderAddLabel} description={words.folderAddDetail}>
            <TextBox type="TEXT" value="Regentage" onChange={() => {}} onClear={() => {}} />
          </Control>
        </Forced>
        <Notes />
      </Example>
      <Example title="One of several">
        <ButtonGroup
          label="Minutes"
          options={minutes}
          value={minute}
          translations={words}
          onChange={setMinute}
        />
        <ButtonGroup
          label={words.accountThemeTitle}
          vertical
          options={themes}
          value={theme}
          translations={words}
          onChange={setTheme}
        />
        <DropDown
          label="Country"
          options={countries}
          value={country}
          translations={words}
          onChange={setCountry}
        />
        <DropDown
          label="Country"
          options={countries}
          value="3"
          translations={words}
          onChange={() => {}}
          disabled
        />
        <SegmentedControl buttons={segments} activeButton={segment} setActiveButton={setSegment} />
        <TabBar tabs={tabs} activeTab={tab} handleActiveTab={setTab} />
        <div className="gallery-flow">
          <TabButton label={words.libraryTabInfo} className="active" onClick={() => {}} />
          <TabButton label="3" onClick={() => {}} />
        </div>
      </Example>
      <Example title="Marks">
        <div>
          <CheckBox title={words.accountThemeUseMobileTheme} isChecked={checked} onChange={setChecked} />
          <CheckBox title={words.accountThemeUseMobileTheme} isChecked={!checked} onChange={() => {}} />
          <CheckBox title={words.accountThemeTitle} isChecked={false} onChange={() => {}} disabled />
          <div role="radiogroup" aria-label={words.accountThemeTitle}>
            <Radio title={words.accountLightTheme} isChecked={false} onChange={() => {}} />
            <Radio title={words.accountDarkTheme} isChecked extraClass="bold" onChange={() => {}} />
          </div>
        </div>
        <div className="gallery-dark">
          <CheckBox light title={words.accountThemeTitle} isChecked onChange={() => {}} />
        </div>
      </Example>
      <Example title="Search and PIN">
        <SearchBar placeholder={words.searchBarPlaceholderBookPodcast} />
        <SearchBar placeholder={words.searchBarPlaceholderBookPodcast} isDark showClose />
        <div className="gallery-flow">
          {['4', '2', '', ''].map((digit, index) => (
            <Forced key={index} state={index === 2 ? 'focus' : ''}>
              <PinDigitInput label={`PIN ${index + 1}`} value={digit} onChange={() => {}} />
            </Forced>
          ))}
        </div>
      </Example>
    </>
  );
}

function LoginForm() {
  const words = useTranslations();
  const [email, setEmail] = useState('');
  const [password, setPassword] = useState('hoeren123');
  const [sent, setSent] = useState(0);
  return (
    <Form onSubmit={() => setSent(sent + 1)} disabled={!email}>
      <FormLabel htmlFor="own-id">{words.accountLoginEmail}</FormLabel>
      <TextBox
        id="own-id"
        type="EMAIL"
        autoComplete="username"
        value={email}
        placeholder="mara@quellmoor.test"
        onChange={setEmail}
        onClear={() => setEmail('')}
      />
      <Control title={words.accountLoginPassword}>
        <TextBox type="PASSWORD" autoComplete="current-password" value={password} onChange={setPassword} />
      </Control>
      <Button submit type="FULL" style="GREEN" title={words.accountLoginAction} disabled={!email} />
      <output>{sent || null}</output>
    </Form>
  );
}

function Notes() {
  const [text, setText] = useState('Hier wird zum ersten Mal das\nLicht auf der Mole erwähnt.');
  return (
    <Control title="Notiz">
      <TextArea size={textAreaSize.TEXT_AREA_SIZE_MEDIUM} value={text} onChange={setText} />
    </Control>
  );
}
