export { Button } from './Button';
export { Dialog } from './Dialog';
export { Emblem } from './Emblem';
export { KeyCaps } from './KeyCaps';
