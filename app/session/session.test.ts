import { describe, expect, it } from 'vitest';
import { kestrovaDeAndroid } from '../config/kestrova-de-android';
import { action, type Action } from '../core/actions';
import { encryptPassword } from '../core/password';
import { sessionRules } from '../rules/session';
import type { Configurations } from '../startup/types';
import {
  userLogoutSuccess,
  userUpdateConfirmCode,
  userUpdateLogin,
  userUpdatePassword,
  userUpdateRegisterWorkflow,
} from './creators';
import { user } from './slice';
import type { UserState } from './types';

const now = new Date(0);
const after = (...actions: Action[]): UserState =>
  actions.reduce<UserState | undefined>((state, next) => user(state, next, now), undefined)!;

const loginAnswered = (
  login: string,
  password: string,
  reply: object = { Login: 'Reply@x.test', Name: 'Mara' },
) => action('USER_LOGIN_SUCCESS', reply, { body: { login, password } });

describe('Signing in', () => {
  const typed = userUpdateLogin('typed@x.test');

  it.each<[string, Action[], Partial<UserState>]>([
    [
      'with what was sent, whatever the form holds by then',
      [typed, userUpdatePassword('secret'), loginAnswered('sent@x.test', 'sent-secret')],
      { login: 'sent@x.test', password: 'sent-secret', name: 'Mara' },
    ],
    [
      'with the store’s own spelling when no login was typed',
      [loginAnswered('stored@x.test', 'secret')],
      { login: 'Reply@x.test', password: 'secret' },
    ],
    [
      'after the address was changed',
      [
        typed,
        loginAnswered('typed@x.test', 'secret'),
        action(
          'USER_LOGIN_CHANGE_SUCCESS',
          { Success: true },
          { body: { Email: 'new@x.test', Password: 'x' } },
        ),
        loginAnswered('new@x.test', 'secret'),
      ],
      { login: 'new@x.test' },
    ],
    [
      'outside: a reply that is not the result changes nothing',
      [loginAnswered('', 'secret'), action('USER_OAUTH_LOGIN_SUCCESS', { Code: '' })],
      { login: 'Reply@x.test', password: 'secret' },
    ],
    [
      'outside, with the result',
      [action('USER_OAUTH_LOGIN_SUCCESS', { Code: 'LoginSucceeded', Login: 'a', Password: 'b', Name: 'c' })],
      { login: 'a', password: 'b', name: 'c' },
    ],
  ])('%s', (_, actions, expected) => expect(after(...actions)).toMatchObject(expected));

  it('is remembered over a restart, and forgotten at the logout', () => {
    const config = kestrovaDeAndroid({ store: '', credentialKey: Array.from({ length: 32 }, (_, i) => i) });
    const start = (credentials: object) =>
      action('APP_STARTED', {
        config,
        credentials,
        settings: {},
        isUserConfirmed: true,
      } as unknown as Configurations);
    const pass = encryptPassword('geheim', config.credentialKey);
    const started = after(start({ login: 'a', pass, name: 'b' }));
    expect(started).toMatchObject({ login: 'a', password: 'geheim', name: 'b', Confirmed: true });
    expect(after(start({ login: 'a', pass: null }))).toMatchObject({ login: 'a', password: '' });

    const informed = user(started, action('USER_INFO_RECEIVED', { Credits: 3, ReferralId: 'r' }), now);
    expect(informed.Credits).toBe(3);
    expect(user(informed, userLogoutSuccess(), now)).toEqual(after(userLogoutSuccess()));
  });
});

describe('Registering', () => {
  const form = { email: 'neu@x.test', password: 'secret' };
  const answered = (reply: object) => [
    userUpdateLogin('someone@else.test'),
    userUpdateRegisterWorkflow(form),
    action('USER_REGISTER_SUCCESS', reply),
  ];

  it.each<[string, object, object, boolean]>([
    ['taken', { Success: true }, { registerErrors: null, email: '' }, true],
    [
      'refused with reasons',
      { Success: false, Errors: { email: 'taken' } },
      { registerErrors: { email: 'taken' } },
      false,
    ],
    ['refused with an empty list of reasons', { Success: false, Errors: {} }, { registerErrors: {} }, false],
    ['refused without reasons', { Success: false }, { registerFailed: true, email: 'neu@x.test' }, false],
  ])('%s', (_, reply, workflow, signsIn) => {
    const state = after(...answered(reply));
    expect(state.registerWorkflow).toMatchObject(workflow);
    const follow = sessionRules.USER_REGISTER_SUCCESS as (state: object, cause: object) => (() => unknown)[];
    const [login] = follow({ user: state }, {}).map((create) => create());
    expect(login ?? null).toEqual(
      signsIn
        ? expect.objectContaining({
            meta: expect.objectContaining({ body: { login: form.email, password: form.password } }),
          })
        : null,
    );
  });

  it('is over when its sign-in fails: the next account is synchronized as usual', () => {
    const failed = action('USER_LOGIN_FAILURE', { error: null });
    expect(after(...answered({ Success: true })).registered).toBe(true);
    expect(after(...answered({ Success: true }), failed).registered).toBe(false);
  });
});

it('A confirmation code counts in capitals; refused, it leaves an empty field', () => {
  const typed = after(userUpdateConfirmCode('abcd1234'));
  expect(typed.confirmWorkflow).toMatchObject({ code: 'ABCD1234', codeValid: true });
  const refused = user(typed, action('USER_CONFIRM_USER_SUCCESS', { Success: false }), now);
  expect(refused.confirmWorkflow).toMatchObject({ code: '', codeValid: false, confirmFailed: true });
});
