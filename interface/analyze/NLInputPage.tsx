import { NLInput } from './NLInput';

/** The place to tell a hand, with nothing beside it. */
export const NLInputPage = () => (
  <div className="h-full p-4">
    <NLInput />
  </div>
);
