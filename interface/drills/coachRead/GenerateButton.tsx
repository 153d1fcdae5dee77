/*
 * Wraps Button so that, while a read is being written, it swaps its icon and label for a spinner
 * and the busy label and is disabled.
 */
import { LoaderCircle, type LucideIcon } from 'lucide-react';
import type { ComponentProps } from 'react';
import { Button } from '../../pieces';

/**
 * The remaining props go to Button after disabled is set, so a disabled passed by the caller takes
 * the place of the busy lock.
 */
type GenerateButtonProps = ComponentProps<typeof Button> & {
  icon: LucideIcon;
  isGenerating: boolean;
  label: string;
  busyLabel: string;
};

/** Has a read written, which takes a while. */
export const GenerateButton = ({ icon, isGenerating, label, busyLabel, ...button }: GenerateButtonProps) => (
  <Button icon={isGenerating ? undefined : icon} disabled={isGenerating} {...button}>
    {isGenerating && <LoaderCircle size={16} className="animate-spin" aria-hidden />}
    {isGenerating ? busyLabel : label}
  </Button>
);
