type Value<T> = T[keyof T];

export const flexType = { FLEX_TYPE_VERTICAL: 'VERTICAL', FLEX_TYPE_HORIZONTAL: 'HORIZONTAL' } as const;
export type FlexType = Value<typeof flexType>;

export const flexJustification = {
  FLEX_JUSTIFICATION_START: 'START',
  FLEX_JUSTIFICATION_END: 'END',
  FLEX_JUSTIFICATION_CENTER: 'CENTER',
  FLEX_JUSTIFICATION_SPACE_BETWEEN: 'BETWEEN',
  FLEX_JUSTIFICATION_SPACE_AROUND: 'AROUND',
  FLEX_JUSTIFICATION_SPACE_EVENLY: 'EVENLY',
} as const;
export type FlexJustification = Value<typeof flexJustification>;

export const fontWeight = { FONT_WEIGHT_LIGHT: 'font-weight-light' } as const;
export type FontWeight = Value<typeof fontWeight>;

export const labelType = {
  LABEL_TYPE_SMALL: 'SMALL',
  LABEL_TYPE_NORMAL: 'NORMAL',
  LABEL_TYPE_BOLD: 'BOLD',
  LABEL_TYPE_LARGE: 'LARGE',
  LABEL_TYPE_LARGER: 'LARGER',
  LABEL_TYPE_LARGEST: 'LARGEST',
} as const;
export type LabelType = Value<typeof labelType>;

export const labelStyle = {
  LABEL_STYLE_BLUE: 'BLUE',
  LABEL_STYLE_GREEN: 'GREEN',
  LABEL_STYLE_RED: 'RED',
  LABEL_STYLE_NORMAL: 'NORMAL',
  LABEL_STYLE_DARK: 'DARK',
  LABEL_STYLE_LIGHT: 'LIGHT',
} as const;
export type LabelStyle = Value<typeof labelStyle>;

export const labelMargin = {
  LABEL_MARGIN_NONE: 'NONE',
  LABEL_MARGIN_SMALL: 'SMALL',
  LABEL_MARGIN_LARGE: 'LARGE',
} as const;
export type LabelMargin = Value<typeof labelMargin>;

export const labelPadding = {
  LABEL_PADDING_NONE: 'NONE',
  LABEL_PADDING_SMALL: 'SMALL',
  LABEL_PADDING_LARGE: 'LARGE',
} as const;
export type LabelPadding = Value<typeof labelPadding>;

export const labelAlignment = {
  LABEL_ALIGNMENT_LEFT: 'LEFT',
  LABEL_ALIGNMENT_CENTER: 'CENTER',
  LABEL_ALIGNMENT_RIGHT: 'RIGHT',
} as const;
export type LabelAlignment = Value<typeof labelAlignment>;

export const buttonType = {
  BUTTON_TYPE_WHITE: 'WHITE',
  BUTTON_TYPE_FULL: 'FULL',
  BUTTON_TYPE_ACTIVE: 'ACTIVE',
  BUTTON_TYPE_LINK: 'LINK',
  BUTTON_TYPE_CLOSE: 'CLOSE',
  BUTTON_TYPE_ICON: 'ICON',
  BUTTON_TYPE_SMALL: 'SMALL',
  BUTTON_TYPE_SECONDARY: 'SECONDARY',
} as const;
export type ButtonType = Value<typeof buttonType>;

export const buttonStyle = {
  BUTTON_STYLE_DARK: 'DARK',
  BUTTON_STYLE_LIGHT: 'LIGHT',
  BUTTON_STYLE_BLUE: 'BLUE',
  BUTTON_STYLE_GREEN: 'GREEN',
  BUTTON_STYLE_RED: 'RED',
  BUTTON_STYLE_DARK_RED: 'DARK-RED',
  BUTTON_STYLE_YELLOW: 'YELLOW',
} as const;
export type ButtonStyle = Value<typeof buttonStyle>;

export const buttonSize = {
  BUTTON_SIZE_SMALL: 'SMALL',
  BUTTON_SIZE_NORMAL: 'NORMAL',
  BUTTON_SIZE_LARGE: 'LARGE',
  BUTTON_SIZE_LARGER: 'LARGER',
} as const;
export type ButtonSize = Value<typeof buttonSize>;

export const textBoxType = {
  TEXT_BOX_TYPE_TEXT: 'TEXT',
  TEXT_BOX_TYPE_EMAIL: 'EMAIL',
  TEXT_BOX_TYPE_PASSWORD: 'PASSWORD',
} as const;
export type TextBoxType = Value<typeof textBoxType>;

export const textAreaSize = { TEXT_AREA_SIZE_MEDIUM: 5 } as const; // rows

export const bookImageSize = {
  BOOK_IMAGE_SIZE_THUMBNAIL: 'THUMBNAIL',
  BOOK_IMAGE_SIZE_FULL: 'FULL',
  BOOK_IMAGE_SIZE_LARGE: 'LARGE',
  BOOK_IMAGE_SIZE_SMALL: 'SMALL',
  BOOK_IMAGE_SIZE_MINI: 'MINI',
} as const;
export type BookImageSize = Value<typeof bookImageSize>;
