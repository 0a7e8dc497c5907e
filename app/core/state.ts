/** The state of the whole app, one slice a subject. Each subject adds its own. */
export interface RootState {}
