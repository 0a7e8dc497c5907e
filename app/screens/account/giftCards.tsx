/*
 * Leads through the use of a gift card: a settings section opens the page for the code, and a
 * further page lets the listener pick a book if the card offers several. The pages share code,
 * activating, failureReason and tokavelCollection in the account state, so the code typed on one
 * is sent again with the book on the other. A failure reason is turned into text by looking up the
 * key accountFailure plus the reason, which gives undefined for an unknown one.
 */
import './giftCards.css';
import { useState } from 'react';
import {
  activateTokavel,
  clearTokavelCode,
  clearTokavelFailureReason,
  setTokavelCode,
} from '../../account/giftCards';
import { navigateToSubsection } from '../../navigation/actions';
import { BookImage } from '../../ui/BookImage';
import { Button } from '../../ui/Button';
import { DropDown } from '../../ui/choices';
import { EmptyFace } from '../../ui/EmptyFace';
import { Control, Form } from '../../ui/Form';
import { Icon } from '../../ui/icons/Icon';
import { Label } from '../../ui/Label';
import { SettingsSection } from '../../ui/SettingsSection';
import { TextBox } from '../../ui/TextBox';
import { useAppDispatch, useAppSelector } from '../../ui/tools';
import { useTranslations } from '../../ui/useTranslations';
import type { TranslationTable } from '../../words/types';
import { useAccountHeader } from './useAccountHeader';

/**
 * A lower limit for enabling the form: five characters leave it disabled, six enable it. Whether
 * the code is good is found out by the activation.
 */
const SHORTEST_CODE = 6;

/** The store may give a reason for which the app has no words. */
const reasonText = (texts: TranslationTable, reason: string | null): string | undefined =>
  reason ? (texts as Readonly<Record<string, string>>)[`accountFailure${reason}`] : undefined;

export function AccountTokavel() {
  const dispatch = useAppDispatch();
  const texts = useTranslations();
  // Reduced to a boolean inside the selector, so the section renders again when this flag flips
  // and not for each typed character.
  const isUsed = useAppSelector(({ account }) => Boolean(account.code || account.failureReason));

  function open() {
    dispatch(navigateToSubsection('ACCOUNT', 'TOKAVEL_ACTIVATION'));
    // A code or failure from an earlier visit is cleared, so that the page starts empty; with
    // neither there, nothing is dispatched.
    if (isUsed) dispatch(clearTokavelCode());
  }
  return (
    <SettingsSection icon="fas fa-credit-card-blank" title={texts.accountTokavelTitle}>
      <Label padding="NONE">{texts.accountTokavelLabel}</Label>
      <Button
        style="BLUE"
        icon="fal fa-credit-card-blank"
        title={texts.accountInfoActivateCard}
        onClick={open}
      />
    </SettingsSection>
  );
}

/** Takes the code of a gift card. */
export function AccountTokavelActivation() {
  const dispatch = useAppDispatch();
  const texts = useTranslations();
  const { code, activating, failureReason } = useAppSelector(({ account }) => account);
  // Also true while an activation runs, which keeps the same code from being sent twice.
  const disabled = activating || code.length < SHORTEST_CODE;

  useAccountHeader(texts.subSectionTokavel);
  function confirm() {
    // The old reason goes before the new attempt starts, or the field would stay marked as wrong
    // while the request is running.
    dispatch(clearTokavelFailureReason());
    dispatch(activateTokavel(code));
  }
  // A reason without a translation still marks the field, since isValid looks at the reason and
  // not at its text.
  return (
    <div className="gift-card">
      <Label markup padding="NONE">
        {texts.accountTokavelDetail}
      </Label>
      <Form disabled={disabled} onSubmit={confirm}>
        <Control isValid={!failureReason} validationMessage={reasonText(texts, failureReason)}>
          <TextBox
            type="TEXT"
            isCode
            placeholder={texts.accountTokavelEnterCode}
            value={code}
            onChange={(typed) => dispatch(setTokavelCode(typed))}
            onClear={() => dispatch(setTokavelCode(''))}
          />
        </Control>
        <Button
          submit
          type="FULL"
          style="BLUE"
          fullWidth
          icon="fas fa-check"
          busy={activating}
          title={texts.accountTokavelConfirmCode}
          disabled={disabled}
        />
      </Form>
    </div>
  );
}

/** One of the books that a gift card offers. */
export function AccountTokavelCollection() {
  const dispatch = useAppDispatch();
  const texts = useTranslations();
  const {
    code,
    activating,
    failureReason,
    tokavelCollection: books,
  } = useAppSelector(({ account }) => account);
  // Holds the wish of the listener, while chosen is what counts. With books 4, 7 and 9 and 7
  // picked, chosen is 7; if a new list has just 4 and 9, it falls back to 4. Before any pick it is
  // the first book, and for an empty list undefined.
  const [picked, pick] = useState<number>();
  // the store may ask again, with other books
  const { Id: chosen } = books.find(({ Id }) => Id === picked) ?? books[0] ?? {};
  const goBack = () => dispatch(navigateToSubsection('ACCOUNT', 'TOKAVEL_ACTIVATION'));
  // Has to stay above the early return, because hooks must run in the same order in every render.
  useAccountHeader(texts.subSectionCollection, goBack);

  // Without books there is nothing to confirm, so the page gives the reason, or a general text if
  // the reason has no words, and the way back to the code.
  if (!books.length)
    return (
      <EmptyFace text={reasonText(texts, failureReason) ?? texts.tokavelActivationFailure}>
        <Button icon="fas fa-arrow-left" title={texts.headerBack} onClick={goBack} />
      </EmptyFace>
    );
  // Book buttons and drop-down set the same picked id and so stay in step. The drop-down reports
  // its id as text, hence the parsing: "7" would not equal the number 7, and the choice would fall
  // back to the first book. The chosen id goes along with the code as the second argument.
  return (
    <div className="gift-card">
      <Label markup padding="NONE">
        {texts.accountTokavelCollectionDetail}
      </Label>
      {books.map((book) => (
        <button
          key={book.Id}
          type="button"
          className="gift"
          aria-pressed={book.Id === chosen}
          onClick={() => pick(book.Id)}
        >
          <BookImage book={book} rounded />
          <span className="gift-words">
            <strong>{book.Name}</strong>
            <span>{book.Info}</span>
          </span>
          {book.Id === chosen ? <Icon icon="fas fa-check-circle" /> : <span className="select-button" />}
        </button>
      ))}
      <DropDown
        options={books}
        value={chosen}
        translations={texts}
        label={texts.tokavelActivationSelectBook}
        onChange={(id) => pick(Number.parseInt(id, 10))}
      />
      <Button
        type="FULL"
        style="BLUE"
        fullWidth
        icon="fas fa-check"
        busy={activating}
        title={texts.accountTokavelCollectionConfirm}
        disabled={activating}
        onClick={() => dispatch(activateTokavel(code, chosen))}
      />
    </div>
  );
}
