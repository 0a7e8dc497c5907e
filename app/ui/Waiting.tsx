import './Waiting.css';
import { Icon } from './icons/Icon';

/** Fills the page until it is there; what comes at once never shows it. */
export const Waiting = () => (
  <div className="waiting" role="status" aria-busy="true">
    <Icon icon="fal fa-circle-notch" animation="spin" />
  </div>
);
