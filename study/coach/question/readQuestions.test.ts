/*
 * Checks how players' typed messages are turned into questions, each with a subject and details
 * such as holdings, streets, actions and a condition. Single messages go through readQuestions,
 * while readTalk takes a whole talk and gives back only what its last message asks. Where a test
 * needs the state between two messages in hand, it builds it with beforeNext and passes it as the
 * second argument of readQuestions. Most expectations are partial, so a row pins just the fields
 * it names. The last test differs: it scores a sample of messages from disk and asks for shares of
 * right and wrong readings instead of exact results.
 */
import { readdirSync } from 'node:fs';
import { join } from 'node:path';
import { expect, test } from 'vitest';
import { questionsIn, readMessages } from '../../../tools/questionReader/meanings';
import { percentagesIn, withPercentages } from './figuresTold';
import { readQuestions, readTalk } from './readQuestions';
import { beforeNext } from './signsInTalk';
import { isToldBy } from './told';

test.each<[string, string, object?]>([
  ['How often do I call with JJ?', 'frequency', { holdings: ['JJ'], actions: ['call'] }],
  ['how often do I bet with aks or 99 on the turn', 'frequency', { holdings: ['AKs', '99'], streets: ['turn'] }],
  ['How often do I bet 33% with KhQh?', 'frequency', { holdings: ['QhKh'] }],
  ['So he has what, two pair? Sets?', 'opponentRange', { holdings: ['two pair', 'three of a kind'] }],
  ['I have pocket jacks on the river. What should I do?', 'choice', { holdings: ['JJ'], streets: ['river'] }],
  ['He calls and it bricks. The pot is 210, 95 behind, do I bet again?', 'choice', { holdings: [] }],
  ['What should I do if he makes it 30 and not 22?', 'choice', { holdings: [] }],
  ['why not call and look at the flop', 'comparison', { streets: [] }],
  ['Please look at the turn. Was my call correct?', 'verdict', { streets: ['turn'] }],
  ['is 88 in there too when he raises?', 'replyHands', { holdings: ['88'] }],
  ['What should I do at 55bb?', 'choice', { holdings: [] }],
  ['Do I raise a flush draw before the flop?', 'choice', { holdings: ['a flush draw'], streets: ['preflop'] }],
  ['Getting 25% pot odds - is this a profitable call?', 'callWorth', { holdings: [] }],
  ['What are the pot odds?', 'odds'],
  ['Did he get the right price on the turn?', 'odds', { isAboutOpponent: true }],
  ['He bet 20, do I have the right price?', 'callWorth', { isAboutOpponent: false }],
  ['How much have I put in already?', 'commitment', { condition: { by: 'player', action: 'fold' } }],
  ['How big would a pot size bet be?', 'pot', { size: { potShare: 1 } }],
  ['QQ on the turn?', 'choice', { holdings: ['QQ'], streets: ['turn'] }],
  ['How often does BTN fold?', 'reply'],
  ['How often do I fold when BTN raises?', 'frequency', { condition: { by: 'opponent', action: 'raise' } }],
  ['Which hands does CO bet here?', 'replyHands', { actions: ['bet'] }],
  ['How often does he bluff?', 'bluffs', { isAboutOpponent: true }],
  ['Which hands do I bluff with?', 'bluffs', { isAboutOpponent: false }],
  ['How does he play KK?', 'reply', { holdings: ['KK'] }],
  ['What does he shove with?', 'replyHands', { actions: ['all-in'] }],
  ['What range do I play here?', 'bettingRange'],
  ['Should I call if he bets pot?', 'choice', { condition: { by: 'opponent', action: 'bet', size: { potShare: 1 } } }],
  ['What if he bets bigger?', 'choice', { condition: { by: 'opponent', action: 'bet', size: { than: 'larger' } } }],
  ['If he jams, do I call with TT?', 'choice', { holdings: ['TT'], condition: { action: 'all-in' } }],
  ['Would he call a shove?', 'reply', { actions: ['call'], condition: { by: 'player', action: 'all-in' } }],
  ['What if the river is an ace?', 'nextCards', { card: 'A' }],
  ['Can I 3-bet AJo here?', 'choice', { holdings: ['AJo'], actions: ['raise'], streets: ['preflop'] }],
  ['What would an all-in cost here?', 'comparison', { actions: ['all-in'] }],
  ['Should I fold if he is a fish?', 'unknown'],
  ['What against a calling station?', 'unknown'],
  ['How do I play this against somebody who never folds?', 'unknown'],
  ['What if he calls too much?', 'unknown'],
  ['My opponent is very tight. Should I fold?', 'unknown'],
  ['Call? He only bets the river with two pair.', 'unknown', { streets: [] }],
  ['I put him on AK. What should I do?', 'unknown'],
  ['What if we were 200bb deep?', 'choice'],
  ['how many bb before I stop shoving this', 'choice', { isOfStacks: true, streets: ['preflop'] }],
  ["what's the least I need to open small instead of shoving?", 'choice', { isOfStacks: true }],
  ['up to how many bb do i call that?', 'choice', { isOfStacks: true }],
  ['how many bb do I have to call', 'odds', { isOfStacks: false }],
  ['what would make him fold more', 'reply', { isOfStacks: true }],
  ['was jamming pre better than the minraise', 'choice', { actions: ['raise', 'all-in'] }],
  ['and if i was sitting further up, would i still push it', 'choice', { preflop: { seat: 'UTG' } }],
  ['was his call pre ok?', 'hisVerdict', { isAboutOpponent: true, streets: ['preflop'] }],
  ['so his 86s jam is bad? shld be a call', 'hisVerdict', { actions: ['all-in'] }],
  ['does he call with a good hand?', 'replyHands', { actions: ['call'] }],
  ['is calling his river bet right', 'verdict', { actions: ['call'] }],
  ['how many outs did he have on the flop?', 'nextCards', { isAboutOpponent: true, streets: ['turn'] }],
  ['He is a nit. What are the pot odds?', 'odds'],
  ['Honestly, my kicker is weak. Shoud I cal or flod?', 'choice', { actions: ['call', 'fold'] }],
  ['If I bet and he raises, what should I do?', 'choice', { condition: { action: 'raise', after: { action: 'bet' } } }],
  ['What if he jams over my raise?', 'choice', { condition: { action: 'all-in', after: { action: 'raise' } } }],
  ['He bet 20bb. Call?', 'choice', { condition: { action: 'bet', size: { bb: 20 }, isTold: true } }],
  ["What's the chance he has a set?", 'opponentRange', { holdings: ['three of a kind'] }],
  ['What are my chances of winning?', 'equity'],
  ['How often must he bluff for me to call?', 'neededBluffs'],
  ['How often does he have to fold if I bet pot?', 'neededFolds', { condition: { size: { potShare: 1 } } }],
  ['6bb into 17, or smaller', 'sizing', { size: { bb: 6 }, otherSize: { than: 'smaller' } }],
  ['Would a third-pot size with my whole range be better than 5bb?', 'sizing', { otherSize: { bb: 5 } }],
  ['also is 2bb on flop dumb when theres a flush draw', 'sizing', { holdings: [] }],
  ['Would an overbet have moved K8 off?', 'reply', { holdings: ['K8'] }],
  ['How much equity do I need to call?', 'odds'],
  ['How much less would he have to bet?', 'sizing', { isAboutOpponent: true, actions: ['call'] }],
  ['Do I want a heart on the turn?', 'nextCards'],
  ['Is it better to have the ace of clubs for this call?', 'ownCards', { card: 'Ac' }],
  ['Would it have been different if one of my queens had been a heart?', 'ownCards', { card: 'Qh' }],
  ['If I had the ace of clubs, would it change anything?', 'ownCards', { card: 'Ac', holdings: [] }],
  ['Would AsQx be better or worse than what I had?', 'ownCards', { holdings: ['AQ with the As'] }],
  ['Do the suits of my jacks matter here?', 'ownCards', { card: 'c/d/h/s' }],
  ['If my pair was threes instead of sevens, would I still call?', 'choice', { holdings: ['the 3 for 7'] }],
  ['If my bet was ten, would he fold?', 'reply', { holdings: [], condition: { size: { bb: 10 } } }],
  ['how many outs did i have when he bet the river', 'nextCards', { condition: null, isPast: true }],
  ['How many outs do I have against a set?', 'equity', { holdings: ['three of a kind'] }],
  ['What does the king change?', 'board', { card: 'K' }],
  ['Was the turn card good for me?', 'nextCards', { card: 'came', streets: ['turn'], isPast: true }],
  ['Would A8 offsuit also call, or only the suited one?', 'choice', { holdings: ['A8o', 'A8s'] }],
  ['Do I need to call?', 'choice'],
  ['How often must I bluff?', 'unknown'],
  ['Which worse hands call?', 'standing', { actions: ['call'] }],
  ["What's the SPR?", 'commitment'],
  ['How many outs do I have?', 'nextCards'],
  ['How many outs did I have on the turn?', 'nextCards'],
  ['What if I bet and get raised?', 'choice', { condition: { action: 'raise', after: { action: 'bet' } } }],
  ['Would he have called a shove?', 'reply', { actions: ['call'], condition: { by: 'player', action: 'all-in' } }],
  ['Who folds to my turn bet?', 'reply', { streets: ['turn'], condition: { by: 'player', action: 'bet' } }],
  ['Do the blinds fold if I open?', 'reply', { isAboutOpponent: true }],
  ['Three barrels with AK?', 'choice', { actions: ['bet'], streets: [] }],
  ['Should I call when the board pairs?', 'unknown'],
  ['Should I open, since the blinds are weak?', 'unknown'],
  ['Would you call on a different river?', 'unknown'],
  ['Is king high ever good at showdown?', 'equity', { holdings: ['king high'] }],
  ['Do I c-bet an ace high flop?', 'choice', { holdings: [] }],
  ['Should I bet my draw?', 'choice', { holdings: [] }],
  ['What about ace king suited?', 'choice', { holdings: ['AKs'] }],
  ['How big should my bluff be?', 'sizing'],
  ['How big a bet is too much for this hand?', 'sizing', { isAboutOpponent: true, actions: ['call'] }],
  ['Was my bet too big for this board?', 'mistakes', { size: { than: 'larger' } }],
  ['Should I have bet 11bb instead?', 'choice', { size: { bb: 11 }, isPast: true }],
  ['Who calls the big one?', 'replyHands', { condition: { by: 'player', size: { than: 'larger', isMost: true } } }],
  ['Does the big blind call a bigger bet?', 'reply', { condition: { size: { than: 'larger' } } }],
  ['Would a smaller raise get called?', 'reply', { actions: ['call'], condition: { by: 'player', action: 'raise' } }],
  ['What would a pro do?', 'choice'],
  ['How often would I get there?', 'nextCards'],
  ['Did I turn my pair into a bluff?', 'mistakes', { streets: [] }],
  ['Could he have a full house?', 'opponentRange', { holdings: ['a full house'] }],
  ['Was it wrong to fold with so many outs?', 'mistakes'],
  ['How does he react to my flop bet?', 'reply', { condition: { by: 'player', action: 'bet' } }],
  ['Are small pairs ok here?', 'bettingRange'],
  ['Is he stealing the pot?', 'bluffs'],
  ['Did I call too lightly?', 'mistakes'],
  ['Does he ever raise worse?', 'standing', { actions: ['raise'] }],
  ['Is calling better so he keeps bluffing?', 'choice'],
  ['Should I check on this wet board?', 'choice'],
  ['How many hands beat my aces?', 'standing'],
  ['What did he have besides AK?', 'opponentRange', { holdings: [] }],
  [
    'How many flush and straight draws can he have?',
    'opponentRange',
    { holdings: ['a flush draw', 'a straight draw'] },
  ],
  ['Why are queens better to bluff than jacks?', 'comparison', { holdings: ['queen high', 'jack high'] }],
  ["There's a pair of eights on the board. What if he has one?", 'equity', { holdings: ['an eight'] }],
  ['How often does he show up with a flush?', 'opponentRange', { holdings: ['a flush'] }],
  ['Does the queen help him or me?', 'rangeAdvantage'],
  ['Was I right to bet after the 7 came?', 'verdict', { card: '7', isPast: true }],
  ['So check or bet when the ace came?', 'choice', { card: 'A', isPast: true }],
  ['What if the turn was not a king but a ten, do I check?', 'choice', { card: 'T' }],
  ['He overbet. Is that strong?', 'opponentRange', { condition: { action: 'bet', isTold: true } }],
])('%s', (text, subject, rest = {}) => {
  // The array around the expected object makes its length count: a message read as two questions
  // fails even if one of them fits. Inside, objects match in part but lists in full, so condition
  // { action: 'all-in' } leaves the other keys of the condition open, while actions ['call']
  // rejects ['call', 'fold'].
  expect(readQuestions(text)).toMatchObject([{ subject, ...rest }]);
});

test.each(['Should I buy a house with my winnings?', 'Who wrote this on the river?', 'Does the rake matter?'])(
  'what has nothing to do with the hand is no question about it: %s',
  text => expect(readQuestions(text)).toEqual([]),
);

// The follow-up is tried both inside one message and across two, because the earlier question has
// to be found in either case.
test('"and on the turn?" asks the same once more, also in the next message', () => {
  const [first] = readQuestions('How often do I call with JJ?');
  // The repeated question keeps every field of the first, swaps the street and holds the first one
  // itself under follows. As toEqual compares deeply, a change to any inherited field shows up
  // here.
  const again = { ...first, streets: ['turn'], follows: first };
  // Both questions come back in the order they were asked, so the second can lean on the first
  // within the same message.
  expect(readQuestions('How often do I call with JJ? And on the turn?')).toEqual([first, again]);
  // The earlier question serves as context and is not returned again: two messages went in, and
  // one question comes out.
  expect(readTalk(['How often do I call with JJ?', 'And on the turn?'])).toEqual([again]);
  // A last message that has nothing to do with the hand gives an empty list; the reader must not
  // fall back on the JJ question before it.
  expect(readTalk(['How often do I call with JJ?', 'Who wins the world cup?'])).toEqual([]);
  // The first question is skipped on purpose. It is about his shoves, but naming a hand in "And
  // with AQs?" turns the follow-up to the player's own choice, so neither the subject nor
  // isAboutOpponent is inherited.
  const [, own] = readQuestions('What does he shove with? And with AQs?');
  expect(own).toMatchObject({ subject: 'choice', holdings: ['AQs'], isAboutOpponent: false });
  // Not every "and" repeats the question before it. A new deed of his becomes the condition, and
  // what is asked is the player's choice against it, no longer how often he folds.
  const [answer] = readTalk(['How often does he fold?', 'And when he check-raises?']);
  expect(answer).toMatchObject({ subject: 'choice', condition: { by: 'opponent', action: 'raise' } });
});

// Follow-ups without content of their own borrow the hand and the street from the last question,
// but not its subject.
test('"Why?" is about what was asked last, and courtesies are nothing to come back to', () => {
  const asked = 'Should I raise AQ on the turn?';
  // Shared by two expectations, since "Why?" and "Are you sure?" must be read alike: as a
  // comparison that still carries AQ and the turn from the question before.
  const reason = { subject: 'comparison', holdings: ['AQ'], streets: ['turn'] };
  expect(readTalk([asked, 'Why?'])).toMatchObject([reason]);
  expect(readTalk([asked, 'Are you sure?'])).toMatchObject([reason]);
  // After mere thanks there is no question to repeat, so "And on the turn?" has to stand by itself
  // and becomes a plain choice on that street.
  expect(readTalk(['ok, thanks coach!', 'And on the turn?'])).toMatchObject([{ subject: 'choice', streets: ['turn'] }]);
});

test('"Why so small?" asks for the sizes, and what a question was taken for is not said again of the next', () => {
  const text = 'What should I do?';
  // heard is put in by hand so that the last expectation has a known value to compare with.
  const asked = { ...readQuestions(text)[0]!, heard: 'what to do' };
  // The arguments are the message, the questions read from it and the state before it, which is
  // null at the start of a talk.
  const before = beforeNext(text, [asked], null);
  // The size asked about is the opposite of the one complained of: "so small" asks what speaks for
  // a larger one.
  expect(readQuestions('Why so small?', before)).toMatchObject([{ subject: 'sizing', size: { than: 'larger' } }]);
  expect(readQuestions('And on the turn?', before)).toMatchObject([{ subject: 'choice', streets: ['turn'] }]);
  // A follow-up copies fields from the question before it, and heard must not be among them: "what
  // to do" described the first question, not the one about the turn.
  expect(readQuestions('And on the turn?', before)[0]!.heard).not.toBe(asked.heard);
});

// The helper digs out the deed that his new action answers. The non-null marks mean that a
// follow-up read as no question, or as one without a condition, throws here instead of failing an
// expectation.
test('what he does next he does over the bet that was asked about', () => {
  const after = (first: string, next: string) => readTalk([first, next])[0]!.condition!.after;
  // Raises are counted from the first one over the blind, so a 4-bet is the third raise and gives
  // 3.
  expect(after('Should I 4-bet?', 'And if he jams?')).toMatchObject({ action: 'raise', raise: 3 });
  // The size goes along with the deed: half pot arrives as a potShare of 0.5 in the bet that he
  // raises.
  expect(after('Should I bet half pot?', 'What if he raises?')).toMatchObject({
    action: 'bet',
    size: { potShare: 0.5 },
  });
  // A call leaves no bet of the player's for him to jam over. The check is for null itself, so an
  // undefined after would fail.
  expect(after('Should I call?', 'What if he jams?')).toBeNull();
});

const GOOD_CARDS = 'Which river cards are good for me?';
test.each<[messages: string[], meant: object]>([
  [['How many outs do I have?', "So that's what percent?"], { subject: 'nextCards' }],
  [['What if he shoves?', "What's my price then?"], { subject: 'odds', condition: { action: 'all-in' } }],
  [['Is Q6 suited a jam?', 'And offsuit?'], { subject: 'choice', holdings: ['Q6o'] }],
  [['How often does he fold if I bet half pot?', 'Is that enough folds?'], { size: { potShare: 0.5 } }],
  [['How often does he bet 87?', 'Which suits?'], { subject: 'replyHands', holdings: ['87'] }],
  [['Was my open size ok?', 'What if I had a king instead, snap?'], { subject: 'choice', streets: [] }],
  [['Which river cards are good for me?', 'Would your advice change if he had bet only 3bb?'], { subject: 'choice' }],
  [['Should I call?', 'And with a worse kicker?'], { talk: { ofWhichHand: { subject: 'choice' } } }],
  [
    ['Was my flop raise right?', 'Why did you say the line cost 1.6 on the river?'],
    { subject: 'source', streets: ['river'] },
  ],
  [
    ['Should I call the river?', 'Every time?? What hands does he even bluff with?'],
    { subject: 'bluffs', streets: [] },
  ],
  [
    ['If I bet 18 on the river, how often does he call?', 'And he shoves over me, do I call then?'],
    { subject: 'choice', condition: { action: 'all-in', after: { action: 'bet', size: { bb: 18 } } } },
  ],
  [
    ['Was my river shove ok?', 'Only 16%, what does it do the other times?'],
    { subject: 'options', isAboutOpponent: false },
  ],
  [['Should I shove?', 'Why does he not fold a ten there?'], { condition: { by: 'player', action: 'all-in' } }],
  [['Why check?', 'Back to the river: if I bet and he raises, do I give up?'], { streets: ['river'] }],
  // In a talk about cards to come
  [[GOOD_CARDS, '89% with a nine. How much do I bet then?'], { subject: 'sizing', card: '9' }],
  [[GOOD_CARDS, 'So th and jh, do I fold to a big bet there?'], { subject: 'choice', card: 'Th/Jh' }],
  [[GOOD_CARDS, 'Why the K, cos KQ gets there?'], { subject: 'nextCards', card: 'K', isAboutOpponent: false }],
  [[GOOD_CARDS, 'Do I call with jacks here?'], { subject: 'choice', card: null, holdings: ['a pair of jacks'] }],
  [['Which river cards are dangerous for me, apart from the spades?'], { card: 'harmful-s' }],
  // What he answers is the bet that was asked about.
  [
    ['should i bet turn again instead of check', 'and then river if he calls that too'],
    { subject: 'choice', streets: ['river'], condition: { action: 'call', after: { action: 'bet', street: 'turn' } } },
  ],
  [['next time maybe i check the flop so this doesnt happen?'], { actions: ['check'], streets: ['flop'] }],
  [['if he jams 55 pre do i call the A8s'], { condition: { action: 'all-in', size: null } }],
  [['Which river cards are good for me, besides a jack or a ten?'], { card: '-J/T' }],
  // Lines that weren't played
  [
    ['why not bigger, i got top pair', 'what if he check raises me'],
    { subject: 'choice', condition: { action: 'raise', after: { action: 'bet', size: null } } },
  ],
  [
    ['What about checking the turn?', 'And if he then bets, I call once?'],
    { streets: ['turn'], condition: { action: 'bet', after: { action: 'check', street: 'turn' } } },
  ],
  [
    ['check jam flop an option at this depth?'],
    { actions: ['all-in'], condition: { by: 'opponent', action: 'bet', after: { action: 'check' } } },
  ],
  [
    ['Did I cause this by checking the turn?'],
    { subject: 'bluffs', isAboutOpponent: true, condition: { by: 'player', action: 'check', street: 'turn' } },
  ],
  [['Should I check the flop to let him bluff more next time!!'], { isAboutOpponent: false, actions: ['check'] }],
  [['so what hands do i call there with', 'and if river is a blank like 2d'], { subject: 'choice', card: '2d' }],
])('what stands before a message tells what it means: %j', (messages, meant) => {
  // Exactly one question must come out, even where the last message has several sentences. An
  // expected streets of [] means that the street of the earlier message must not be carried over,
  // as with "What hands does he even bluff with?" after a question about the river.
  expect(readTalk(messages)).toMatchObject([meant]);
});

// A bare 74 could be the hand seven-four or the 74% that was just told. Two rows gain the percent
// sign. The others must stay as they are: a raise "to 74" is a size, "about 74" and "with 74" can
// name a hand, and 87 was no figure of the answer.
test.each([
  ['So 74 continue?', 'So 74% continue?'],
  ['What if he only raises to 74?', 'What if he only raises to 74?'],
  ['What about 74?', 'What about 74?'],
  ['So 87 call?', 'So 87 call?'],
  ['74 and he lays me that price?', '74% and he lays me that price?'],
  ['And with 74?', 'And with 74?'],
])('a figure of the last answer is no hand: %s', (text, meant) => {
  // The percentage is found although it stands between bold marks. The comparison is of whole
  // strings, so nothing but the added sign may change in the message.
  expect(withPercentages(text, percentagesIn('BTN calls **74%** of the time.'))).toBe(meant);
});

// Once the coach has offered several meanings, a short reply has to pick one of them without
// keeping the player from asking something new.
test('"yes" and "the second" choose among what was asked back', () => {
  const [call, fold] = ['Should I call?', 'Is the fold better?'].map(text => readQuestions(text));
  // The order matters, as "the second" counts along this list. The words are what the player was
  // shown, and repeating them is another way to choose.
  const mayMean = [
    { words: 'whether to call', questions: call! },
    { words: 'what a fold is worth', questions: fold! },
  ];
  // Stands for the coach's asking back: a question of subject 'talk' whose mayMean holds the
  // choices. The other fields come from the first call question only to make it complete.
  const last = { ...call![0]!, subject: 'talk' as const, talk: { mayMean } };
  const askedBack = beforeNext('call or nah', [last], null);
  // A bare yes takes the first of the choices. The result is the stored question itself,
  // unchanged, not a new reading of "Yes!".
  expect(readQuestions('Yes!', askedBack)).toEqual(call);
  expect(readQuestions('yeah, good or not', askedBack)).toEqual(call);
  expect(readQuestions('the second one', askedBack)).toEqual(fold);
  expect(readQuestions('2nd, just tell me', askedBack)).toEqual(fold);
  // A street named beside the choice is laid over the chosen question, and its other fields stay.
  expect(readQuestions('the 2nd, flop', askedBack)).toEqual([{ ...fold![0]!, streets: ['flop'] }]);
  // The sentence before the choice must not add a question of its own, so the list still holds
  // just the first meaning.
  expect(readQuestions('It is the same for me. First one.', askedBack)).toEqual(call);
  // The offered words are recognised although the capital letter differs.
  expect(readQuestions('What a fold is worth', askedBack)).toEqual(fold);
  // A message that asks something of its own wins over the open choice, so the player is never
  // held to the offered meanings.
  expect(readQuestions('How big is the pot?', askedBack)).toMatchObject([{ subject: 'pot' }]);
  // The word "second" alone must not pick the second meaning; here it belongs to a barrel, and the
  // message is a new question about the turn.
  expect(readQuestions('Second barrel the turn?', askedBack)).toMatchObject([{ subject: 'choice', streets: ['turn'] }]);
});

// Exact expectations would be too strict for a trained reader, so this test sets bounds on the
// shares instead. Retraining may shift single messages as long as both shares hold.
test('messages that the model has never seen are answered right or asked back', () => {
  // Built from the place of this test and not from the working directory, so the test finds the
  // data wherever it is started.
  const folder = join(import.meta.dirname, '../../../tools/questionReader/data/held');
  // Each fourth, spread over all files, is enough here; `tools/questionReader/measure.ts` reads them all.
  const messages = readdirSync(folder)
    .flatMap(name => readMessages(join(folder, name)))
    .filter(({ hand }, at) => !hand && at % 4 === 0);
  // Messages that lead to asking back land in neither count, so the two need not add up to the
  // number of messages.
  const counts = { right: 0, wrong: 0 };
  for (const { line, before } of messages) {
    // The text before ' ~ ' is what the player wrote. The reader gets that part only, while
    // questionsIn below gets the whole line with the same context, to give the meaning it is
    // measured against.
    const read = readQuestions(line.split(' ~ ')[0]!, before);
    // Asking back is no wrong answer, but it is no right one either: the message still counts in
    // the divisor below and so lowers the share of right ones.
    if (read.some(({ talk }) => talk)) continue;
    counts[isToldBy(read, questionsIn(line, before)) ? 'right' : 'wrong'] += 1;
  }
  // The share is of all sampled messages, including those asked back. With 100 messages, 61 right
  // pass and 60 do not. An empty sample fails too, since 0 / 0 is NaN and not greater than
  // anything.
  expect(counts.right / messages.length).toBeGreaterThan(0.6);
  // Bounded separately because asking back fills the gap between the two: 65 right, 7 wrong and 28
  // asked back out of 100 pass, while 8 wrong fail however many are right.
  expect(counts.wrong / messages.length).toBeLessThan(0.08);
});
