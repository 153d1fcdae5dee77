import { useState } from 'react';
import { classes } from '../../look/classes';
import { AskField } from '../../pieces/AskField';
import { useReplay, useReplayStore } from '../../replay/replayStore';

/** Below the table: a question about what it shows. The coach beside it answers, where there is one. */
export function CoachBox() {
  const replay = useReplayStore();
  const isCoachThere = useReplay(({ coaches }) => coaches > 0);
  const isChatOpen = useReplay(({ coachTab }) => coachTab === 'chat');
  const [text, setText] = useState('');
  if (!isCoachThere) return null;
  return (
    // Its place is kept while the chat has a field of its own, so that the table doesn't grow.
    <div className={classes('mx-auto w-full max-w-[480px] pb-3', isChatOpen && 'invisible')}>
      <AskField
        label="Ask the coach about this spot"
        sendLabel="Send"
        placeholder="Ask about this spot..."
        value={text}
        onChange={event => setText(event.target.value)}
        onSend={() => {
          replay.getState().setPendingChatMessage(text.trim());
          setText('');
        }}
      />
    </div>
  );
}
