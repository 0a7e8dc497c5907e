/*
 * Draws the form for a new account and sends it to the store. The entries live in
 * user.registerWorkflow, beside the progress and the store's refusals; the component itself
 * remembers only which refusal has been answered by a change. Each field writes through set and,
 * where the store may object, shows its objection through refusal. The button opens only when the
 * entries pass the local checks, the terms are accepted and the last refusal has been answered.
 */
import './forms.css';
import { useId, useState } from 'react';
import { userUpdateRegisterWorkflow } from '../../session/creators';
import { userRegister } from '../../session/requests';
import type { FieldErrors, Registration } from '../../session/types';
import { appSettings } from '../../settings/queries';
import { Button } from '../../ui/Button';
import { CheckBox } from '../../ui/CheckBox';
import { DropDown } from '../../ui/choices';
import { Control, Form } from '../../ui/Form';
import { Label } from '../../ui/Label';
import { TextBox } from '../../ui/TextBox';
import { useAppDispatch, useAppSelector } from '../../ui/tools';
import { useTranslations } from '../../ui/useTranslations';
import { openUrlInWebBrowser } from '../../web/actions';
import { isValidEmail, isValidPassword } from '../../words/strings';
import { AccountErrorMessage, AccountErrors } from './formMessages';
import { useAccountHeader } from './useAccountHeader';

/**
 * Sending hangs on the button's onClick alone: the form is disabled for good and its onSubmit does
 * nothing.
 */
export function AccountRegister() {
  const dispatch = useAppDispatch();
  const translations = useTranslations();
  const { availableCountries, webUrlTac, webUrlUserLicense } = useAppSelector(appSettings);
  const language = useAppSelector(({ settings }) => settings.user.language);
  // The rest pattern parts what the user has entered from the three fields that tell how the
  // request is going.
  const { registerInProgress, registerFailed, registerErrors, ...typed } = useAppSelector(
    ({ user }) => user.registerWorkflow,
  );
  const { email, password, name, tacAgreed, newsletter, giftVoucher } = typed;
  // the new account's first login belongs to it; the form is empty by then
  const isRunning = useAppSelector(({ user }) => registerInProgress || Boolean(user.registered));
  // A choice made by hand wins. Otherwise the order of availableCountries matters: "sk" takes the
  // first entry, any other language the second, and a list too short for that gives null. The
  // preset is not written to the state, so the request has to be given this value and not
  // typed.country.
  const country = typed.country ?? availableCountries[language === 'sk' ? 0 : 1]?.id ?? null;

  // what the store has refused is not sent again as it is
  const [answered, setAnswered] = useState<FieldErrors | null>(null);
  // Refusals are compared by identity, not by content. When one arrives, answered still holds null
  // or an older object, and the button closes; a change in any field stores the present object and
  // opens it again. A later refusal in a new object closes it once more. The flag registerFailed
  // is left out on purpose of this condition, so the same entries can be sent again after such a
  // failure.
  const disabled =
    isRunning ||
    !isValidEmail(email) ||
    !isValidPassword(password) ||
    !tacAgreed ||
    (registerErrors !== null && answered !== registerErrors);

  // Takes the field first and returns its change handler. The type parameter ties the two
  // together: set('tacAgreed') accepts only that field's type, set('email') only its own.
  const set =
    <Field extends keyof Registration>(field: Field) =>
    (value: Registration[Field]) => {
      // Only the changed field is sent along, under its own name.
      dispatch(userUpdateRegisterWorkflow({ [field]: value }));
      // Marks the refusal on show at this drawing as answered; with none on show this stores null,
      // which the check above lets pass.
      setAnswered(registerErrors);
    };
  // Spread into a Control, it supplies both the mark and the message. The name is the key in the
  // store's answer and may differ from the form's: the voucher is 'giftvoucher' here but
  // giftVoucher in set. The whole answer also goes to AccountErrors, whichever field it names.
  const refusal = (field: string) => ({
    isValid: !registerErrors?.[field],
    validationMessage: registerErrors?.[field],
  });
  // Puts the user's language into the address: with "cs", "/{language}/terms" becomes "/cs/terms".
  // Only the first placeholder is replaced, and an address without one stays as it is.
  const openPage = (address: string) => () =>
    dispatch(openUrlInWebBrowser(address.replace('{language}', language)));

  useAccountHeader(translations.subSectionRegister);

  return (
    <div className="registration">
      <Label padding="NONE">{translations.accountRegisterInfo}</Label>
      {/* the enter key sends nothing: the terms come last */}
      <Form disabled onSubmit={() => {}}>
        <Control
          title={translations.accountRegisterEmail}
          description={translations.accountRegisterEmailSubtitle}
          {...refusal('email')}
        >
          <TextBox
            type="EMAIL"
            autoComplete="username"
            placeholder={translations.accountRegisterEmailPlaceholder}
            value={email}
            onChange={set('email')}
          />
        </Control>
        <Control
          title={translations.accountRegisterPassword}
          description={translations.accountRegisterPasswordSubtitle}
          {...refusal('password')}
        >
          <TextBox
            type="PASSWORD"
            autoComplete="new-password"
            placeholder={translations.accountRegisterPasswordPlaceholder}
            value={password}
            onChange={set('password')}
          />
        </Control>
        <Control
          title={translations.accountRegisterName}
          description={translations.accountRegisterNameSubtitle}
          {...refusal('name')}
        >
          <TextBox
            type="TEXT"
            placeholder={translations.accountRegisterNamePlaceholder}
            value={name}
            onChange={set('name')}
          />
        </Control>
        <Control
          title={translations.accountRegisterCountry}
          description={translations.accountRegisterCountrySubtitle}
        >
          <DropDown
            options={availableCountries}
            value={country}
            translations={translations}
            onChange={set('country')}
          />
        </Control>
        <Control
          title={translations.accountRegisterVoucher}
          description={translations.accountRegisterVoucherSubtitle}
          {...refusal('giftvoucher')}
        >
          <TextBox
            type="TEXT"
            placeholder={translations.accountRegisterVoucherPlaceholder}
            value={giftVoucher}
            onChange={set('giftVoucher')}
          />
        </Control>
        <Consent
          title={translations.accountRegisterNewsletter}
          description={translations.accountRegisterNewsletterSubtitle}
          isGiven={newsletter}
          onChange={set('newsletter')}
        />
        <Consent
          title={translations.accountRegisterTAC}
          description={translations.accountRegisterTACSubtitle}
          isGiven={tacAgreed}
          onChange={set('tacAgreed')}
        />
        {registerErrors && (
          <AccountErrors errors={registerErrors} label={translations.accountRegisterError} />
        )}
        {registerFailed && <AccountErrorMessage label={translations.accountRegisterFailed} />}
        <Button
          type="FULL"
          style="GREEN"
          fullWidth
          icon="fas fa-user-plus"
          busy={isRunning}
          title={isRunning ? translations.accountRegisterInProgress : translations.accountRegisterButton}
          disabled={disabled}
          onClick={() =>
            dispatch(userRegister({ name, email, password, tacAgreed, newsletter, giftVoucher, country }))
          }
        />
      </Form>
      <div className="registration-pages">
        <Button type="LINK" style="BLUE" title={translations.accountTAC} onClick={openPage(webUrlTac)} />
        <Button
          type="LINK"
          style="BLUE"
          title={translations.accountUserLicence}
          onClick={openPage(webUrlUserLicense)}
        />
      </div>
    </div>
  );
}

/**
 * The parent holds the answer; isGiven is shown as it comes, and onChange reports the wish to
 * change it.
 */
interface ConsentProps {
  readonly title: string;
  readonly description: string;
  readonly isGiven: boolean;
  readonly onChange: (isGiven: boolean) => void;
}

/**
 * A question with its explanation and one box to tick. The box has the same title in each use, so
 * the group takes its name and description from the two paragraphs; without them a screen reader
 * could not tell the newsletter from the terms.
 */
function Consent({ title, description, isGiven, onChange }: ConsentProps) {
  // The form draws this component twice, and useId gives each its own id. A fixed one would stand
  // in the page twice and tie both groups to the first text.
  const id = useId();
  const { accountRegisterAgree } = useTranslations();
  return (
    <div className="field" role="group" aria-labelledby={id} aria-describedby={`${id}-text`}>
      <p className="field-title" id={id}>
        {title}
      </p>
      <p className="field-text" id={`${id}-text`}>
        {description}
      </p>
      <CheckBox title={accountRegisterAgree} isChecked={isGiven} onChange={onChange} />
    </div>
  );
}
