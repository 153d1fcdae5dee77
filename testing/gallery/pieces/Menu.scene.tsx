/*
 * Shows a menu opened from an icon button, with plain, disabled and dangerous items.
 */
import { Copy, Ellipsis, Pencil, Trash2 } from 'lucide-react';
import { IconButton } from '../../../interface/pieces/IconButton';
import { Menu } from '../../../interface/pieces/Menu';

/**
 * Without `as const` the separator would widen to any string in the type of the list.
 */
const ITEMS = [
  { label: 'Rename', icon: Pencil, choose: () => {} },
  { label: 'Copy', icon: Copy, keys: ['Mod+c'], choose: () => {} },
  { label: 'Move', isDisabled: true, choose: () => {} },
  'separator' as const,
  { label: 'Delete', icon: Trash2, isDangerous: true, choose: () => {} },
];

export const Scene = () => (
  <Menu items={ITEMS}>
    <IconButton icon={Ellipsis} label="More" />
  </Menu>
);
