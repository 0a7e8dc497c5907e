import { createContext } from 'react';

/** The level of the titles in a list: the one below the list's own heading, where it has one. */
export const TitleLevel = createContext<2 | 3>(3);
