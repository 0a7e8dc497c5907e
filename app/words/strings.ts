type Text = string | null | undefined;

/** An address shape somewhere in the text: what stands around it is the store's to judge. */
export const isValidEmail = (text: Text): boolean => /[^@]@[^.]+\../.test(text ?? '');
export const isValidPassword = (text: Text): boolean => (text ?? '').length >= 6;
export const isValidConfirmCode = (text: Text): boolean => (text ?? '').length >= 8;
