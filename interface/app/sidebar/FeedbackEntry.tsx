/*
 * A row that reports the click and opens the feedback dialog. The dialog stays rendered while
 * closed and learns its state from `isOpen`, so closing does not unmount the component itself.
 */
import { MessageSquare } from 'lucide-react';
import { useState } from 'react';
import { FeedbackDialog } from '../../account/FeedbackDialog';
import { SidebarEntry } from './SidebarEntry';
import { useNavClick } from './useNavClick';

export function FeedbackEntry({ isNarrow }: { isNarrow: boolean }) {
  const [isOpen, setIsOpen] = useState(false);
  const navClick = useNavClick();
  const open = () => {
    navClick('feedback');
    setIsOpen(true);
  };
  return (
    <>
      <SidebarEntry icon={MessageSquare} label="Feedback" isNarrow={isNarrow} onClick={open} />
      <FeedbackDialog isOpen={isOpen} onClose={() => setIsOpen(false)} />
    </>
  );
}
