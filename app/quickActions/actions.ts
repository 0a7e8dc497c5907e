import { command } from '../core/actions';

declare module '../core/actions' {
  interface Commands {
    INITIALIZE_3D_TOUCH: undefined;
  }
}

/** Offers the home screen's quick actions where the phone has them. */
export const initialize3DTouch = () => command('threeDee', 'INITIALIZE_3D_TOUCH');
