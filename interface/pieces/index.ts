export { Button } from './Button';
export { Dialog } from './Dialog';
export { Emblem } from './Emblem';
export { IconButton } from './IconButton';
export { KeyCaps } from './KeyCaps';
