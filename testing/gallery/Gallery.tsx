/*
 * Renders the interface's pieces next to each other with made-up data, so that their looks and
 * states can be seen and tried in one place. Groups that can be operated keep their own state, so
 * using one leaves the others as they were, while fixed data lies at module level and keeps its
 * identity between renders. Questions are asked through functions that return promises, with their
 * dialog providers mounted in the group that asks. Charts are computed from formulas instead of
 * chance, so each load draws the same lines.
 */
import { Copy, Ellipsis, Pencil, Search, Trash2, Upload } from 'lucide-react';
import { type ReactNode, useState } from 'react';
import { FeedbackDialog } from '../../interface/account/FeedbackDialog';
import { AVATAR_STYLE_RENDERERS } from '../../interface/avatars/avatarStyles';
import { PlayerAvatar } from '../../interface/avatars/PlayerAvatar';
import { PlayerFace } from '../../interface/avatars/PlayerFace';
import { LineChart } from '../../interface/charts/LineChart';
import type { LineChartData } from '../../interface/charts/lineChart.view';
import { CoachMascot } from '../../interface/coach/CoachMascot';
import { KeyboardShortcutsModal } from '../../interface/commands/KeyboardShortcutsModal';
import { ImportScopeDialogProvider } from '../../interface/imports/ImportScopeDialog';
import { ImportSourceDialogProvider } from '../../interface/imports/ImportSourceDialog';
import { chooseImportScope } from '../../interface/imports/importScope';
import { chooseImportSource } from '../../interface/imports/importSource';
import { useKeys } from '../../interface/kit/keys';
import { classes } from '../../interface/look/classes';
import { ArchetypeChip } from '../../interface/opponents/ArchetypeChip';
import {
  BetaTag,
  MarkReviewedToggle,
  MISTAKE_KINDS,
  MistakeKindIcon,
  PatternColumnHeading,
  PatternHealthBars,
  PatternPill,
  PatternReviewedCount,
  PatternsEmptyState,
  ScoreRing,
} from '../../interface/patterns';
import { AskField } from '../../interface/pieces/AskField';
import { Button } from '../../interface/pieces/Button';
import { Card } from '../../interface/pieces/Card';
import { Dialog } from '../../interface/pieces/Dialog';
import { Drawer } from '../../interface/pieces/Drawer';
import { EmptyState } from '../../interface/pieces/EmptyState';
import { FailedState } from '../../interface/pieces/FailedState';
import { Field } from '../../interface/pieces/Field';
import { FloatingCard } from '../../interface/pieces/FloatingCard';
import { IconButton } from '../../interface/pieces/IconButton';
import { InlineStat } from '../../interface/pieces/InlineStat';
import { InsightBarsIcon } from '../../interface/pieces/InsightBarsIcon';
import {
  InsightCard,
  InsightCardLede,
  InsightCardTitle,
  InsightDivider,
  InsightFigure,
} from '../../interface/pieces/InsightCard';
import { KeyCaps } from '../../interface/pieces/KeyCaps';
import { LoadingShape } from '../../interface/pieces/LoadingShape';
import { Menu } from '../../interface/pieces/Menu';
import { ProgressBar } from '../../interface/pieces/ProgressBar';
import { SectionHeading } from '../../interface/pieces/SectionHeading';
import { SegmentedControl } from '../../interface/pieces/SegmentedControl';
import { Select } from '../../interface/pieces/Select';
import { Slider } from '../../interface/pieces/Slider';
import { StateIllustration } from '../../interface/pieces/StateIllustration';
import { StatGrid, StatTile } from '../../interface/pieces/StatTile';
import { Switch } from '../../interface/pieces/Switch';
import { Tabs } from '../../interface/pieces/Tabs';
import { TextArea } from '../../interface/pieces/TextArea';
import { TipArea } from '../../interface/pieces/TipArea';
import { ToneBadge } from '../../interface/pieces/ToneBadge';
import { TonePill } from '../../interface/pieces/TonePill';
import { Tooltip } from '../../interface/pieces/Tooltip';
import { VirtualList } from '../../interface/pieces/VirtualList';
import { ConfirmDialogProvider } from '../../interface/questions/ConfirmDialogProvider';
import { type ConfirmOptions, confirmDialog } from '../../interface/questions/confirmDialog';
import { SessionProgressionChart } from '../../interface/session/progression/SessionProgressionChart';
import type { SessionHand } from '../../interface/session/sessionHand';
import { CashOutNote } from '../../interface/sessions/CashOutNote';
import { RoomBadge } from '../../interface/sessions/RoomBadge';
import { TournamentStatTiles } from '../../interface/sessions/TournamentStatTiles';
import { SuitSign } from '../../interface/table/cards/SuitSign';
import { useToast } from '../../interface/toasts/ToastProvider';

/**
 * The groups flow through CSS columns: they fill one column downwards before the next begins, so a
 * group added in the middle moves those after it. `main` scrolls by itself and takes its height
 * from its parent. `Wide` stands outside the columns, which gives its tiles and charts the whole
 * width.
 */
export function Gallery() {
  return (
    <main className="h-full overflow-y-auto">
      <div className="mx-auto max-w-[1440px] columns-1 gap-4 p-6 md:columns-2 xl:columns-3">
        <Buttons />
        <Fields />
        <Choices />
        <Dialogs />
        <Toasts />
        <States />
        <Marks />
        <Coach />
        <People />
        <Patterns />
        <LongList />
        <HeardKeys />
        <Insights />
      </div>
      <Wide />
    </main>
  );
}

/**
 * `break-inside-avoid` keeps a card whole; without it a column could end in the middle of one and
 * carry the rest to the top of the next. The bottom margin is needed because the gap of the
 * columns only separates them sideways.
 */
const Group = ({ title, children }: { title: string; children: ReactNode }) => (
  <Card className="mb-4 break-inside-avoid space-y-4">
    <h2 className="type-caption text-text-2">{title}</h2>
    {children}
  </Card>
);

/**
 * Covers an entry with a key, a disabled one, a dangerous one and the line between. In this array
 * the bare word 'separator' would widen to `string`, so `as const` keeps its literal type.
 * Choosing an entry does nothing.
 */
const MENU = [
  { label: 'Rename', icon: Pencil, choose: () => {} },
  { label: 'Copy', icon: Copy, keys: ['Mod+c'], choose: () => {} },
  { label: 'Move', isDisabled: true, choose: () => {} },
  'separator' as const,
  { label: 'Delete', icon: Trash2, isDangerous: true, choose: () => {} },
];

/**
 * Shows three ways to explain a button: a tooltip with a title, a card with content of its own,
 * and an area around buttons that carry their text in `data-tip`. A fourth button opens the dialog
 * below them.
 */
function Buttons() {
  // Cancel, Rename and closing the dialog all just set this back to false. Nothing reads the name
  // that was typed.
  const [isOpen, setIsOpen] = useState(false);
  return (
    <Group title="Buttons">
      <div className="flex flex-wrap items-center gap-2">
        <Button look="main" icon={Upload}>
          Import Hands
        </Button>
        <Button>Plain</Button>
        <Button look="quiet">Quiet</Button>
        <Button look="danger">Delete</Button>
        <Button disabled>Disabled</Button>
        <IconButton icon={Search} label="Search" />
        <Menu items={MENU}>
          <IconButton icon={Ellipsis} label="More" />
        </Menu>
        <Tooltip title="Range advantage" text="Who holds the stronger range on this board, before anybody bets.">
          <Button look="quiet">Tooltip</Button>
        </Tooltip>
        <FloatingCard content={<p className="type-small text-text-2">A card that the pointer may enter.</p>}>
          <Button look="quiet">Floating card</Button>
        </FloatingCard>
        <TipArea>
          <Button look="quiet" data-tip="One of many in a list, without listeners of its own.">
            Tip in a list
          </Button>
        </TipArea>
        <Button onClick={() => setIsOpen(true)}>Dialog</Button>
      </div>
      <Dialog
        isOpen={isOpen}
        onClose={() => setIsOpen(false)}
        title="Rename session"
        lead="The new name is kept on this computer."
        actions={
          <>
            <Button onClick={() => setIsOpen(false)}>Cancel</Button>
            <Button look="main" onClick={() => setIsOpen(false)}>
              Rename
            </Button>
          </>
        }
      >
        <Field label="Name" defaultValue="Saturday night" data-first />
      </Dialog>
    </Group>
  );
}

/**
 * Has its own component so that typing renders this field alone anew, not the whole group. It
 * starts with a question filled in; sending discards the text, after which the placeholder shows.
 */
function Asking() {
  const [text, setText] = useState('What are the pot odds?');
  return (
    <AskField
      label="Question"
      sendLabel="Send"
      placeholder="Ask about this spot..."
      value={text}
      onChange={event => setText(event.target.value)}
      onSend={() => setText('')}
    />
  );
}

/**
 * Holds no state: the fields get a starting value at most, and what is typed into them goes
 * nowhere. The error is a fixed text, so it stays whatever is typed.
 */
function Fields() {
  return (
    <Group title="Fields">
      <Field label="Search players" isLabelHidden icon={Search} placeholder="Search players" />
      <Field label="Screen name" hint="As it stands in your hand histories." placeholder="RiverRat77" />
      <Field label="Folder" defaultValue="C:\Poker\Hands" error="This folder no longer exists." />
      <TextArea label="Notes" placeholder="What did you notice?" />
      <Field label="Disabled" disabled defaultValue="Not now" />
      <Asking />
    </Group>
  );
}

/**
 * Each starting value has to equal the `value` of one of the options below, such as 'hands' among
 * the tabs or '30d' among the periods, or nothing would be chosen at first.
 */
function Choices() {
  const [tab, setTab] = useState('hands');
  const [range, setRange] = useState('30d');
  // Drives two switches in opposite senses. It starts as true, so "Table sounds" is on and "Player
  // names" is off; turning the latter on calls `setIsOn(!true)`, which turns the former off.
  const [isOn, setIsOn] = useState(true);
  const [seat, setSeat] = useState('Right');
  // A fraction, not a percentage. `format` only makes the words: 0.5 is shown as "50%" while the
  // state stays 0.5.
  const [volume, setVolume] = useState(0.5);
  return (
    <Group title="Choices">
      <Tabs
        label="Session"
        value={tab}
        onChange={setTab}
        tabs={[
          { value: 'overview', label: 'Overview' },
          { value: 'hands', label: 'Hands', count: 12408 },
          { value: 'players', label: 'Players', count: 31 },
        ]}
      />
      <SegmentedControl
        label="Period"
        value={range}
        onChange={setRange}
        options={['7d', '30d', '90d', '1y', 'all'].map(value => ({ value, label: value }))}
      />
      <Select
        label="Hero position"
        value={seat}
        onChange={setSeat}
        options={['Auto', 'Left', 'Right', 'Bottom'].map(value => ({ value, label: value }))}
      />
      <Slider label="Volume" value={volume} onChange={setVolume} format={value => `${Math.round(value * 100)}%`} />
      <Switch
        label="Table sounds"
        hint="Chips, cards and checks while a hand replays."
        isOn={isOn}
        onChange={setIsOn}
      />
      <Switch label="Player names" isOn={!isOn} onChange={value => setIsOn(!value)} />
      <Switch label="Disabled" isOn disabled onChange={() => {}} />
    </Group>
  );
}

/**
 * Dialogs that are controlled by a flag have one each here. The questions have none: their buttons
 * call a function and wait for its promise.
 */
function Dialogs() {
  const [isFeedbackOpen, setIsFeedbackOpen] = useState(false);
  const [areShortcutsOpen, setAreShortcutsOpen] = useState(false);
  const [isDrawerOpen, setIsDrawerOpen] = useState(false);
  const [seats, setSeats] = useState('pill');
  // The latest answer to any of the questions. While a new question is open, the previous answer
  // stays on the page.
  const [answer, setAnswer] = useState('');
  // `String` makes every answer visible, whatever its type: React draws nothing for `false`,
  // `null` or `undefined` and throws on a plain object. A `false` therefore appears as the word
  // "false".
  const ask = async (question: Promise<unknown>) => setAnswer(String(await question));
  // The same confirmation can be asked from the page and from within the drawer, where it has to
  // appear above a layer that is already open.
  return (
    <Group title="Dialogs">
      <div className="flex flex-wrap gap-2">
        <Button onClick={() => ask(confirmDialog(DELETE))}>Confirm</Button>
        <Button onClick={() => ask(chooseImportScope())}>Import scope</Button>
        <Button onClick={() => ask(chooseImportSource())}>Import source</Button>
        <Button onClick={() => setIsFeedbackOpen(true)}>Feedback</Button>
        <Button onClick={() => setAreShortcutsOpen(true)}>Shortcuts</Button>
        <Button onClick={() => setIsDrawerOpen(true)}>Drawer</Button>
      </div>
      <output className="type-small text-text-2">{answer}</output>
      <FeedbackDialog isOpen={isFeedbackOpen} onClose={() => setIsFeedbackOpen(false)} />
      <KeyboardShortcutsModal isOpen={areShortcutsOpen} onClose={() => setAreShortcutsOpen(false)} />
      <Drawer isOpen={isDrawerOpen} onClose={() => setIsDrawerOpen(false)} title="Table Settings">
        <Select label="Seats" value={seats} onChange={setSeats} options={SEATS} />
        <Button className="mt-4" onClick={() => ask(confirmDialog(DELETE))}>
          Confirm above
        </Button>
      </Drawer>
      <ConfirmDialogProvider />
      <ImportScopeDialogProvider />
      <ImportSourceDialogProvider />
    </Group>
  );
}

/**
 * `Dialogs` starts on 'pill', so an option with that value has to remain. Being declared below its
 * user does no harm, as the component reads it only when it renders, after the module has run.
 */
const SEATS = [
  { value: 'minimal', label: 'Minimal' },
  { value: 'pill', label: 'Pill' },
];

/**
 * Asked by two buttons, one on the page and one in the drawer. The annotation has the compiler
 * check the variant here, where an untyped object would widen it to `string`. The message is long
 * enough to wrap over several lines.
 */
const DELETE: ConfirmOptions = {
  title: 'Delete Session',
  message:
    'Delete this session and its imported file with all hands? That file also covers 2 other sessions, which will be deleted too. This cannot be undone.',
  confirmLabel: 'Delete',
  variant: 'danger',
};

/**
 * The calls differ in what they pass along: a duration, an action, a progress or nothing, which
 * leaves it to the toast's defaults. Progress is a fraction, so 3 of 10 files is 0.3; "Unknown
 * end" leaves it out.
 */
function Toasts() {
  const toast = useToast();
  return (
    <Group title="Toasts">
      <div className="flex flex-wrap gap-2">
        <Button onClick={() => toast.success('Imported 1,204 hands from 12 files', { duration: 60_000 })}>
          Success
        </Button>
        <Button onClick={() => toast.error('Import failed: HH20240105 Halley.txt', { duration: 0 })}>Error</Button>
        <Button
          onClick={() =>
            toast.warning('The folder is on a slow drive', { action: { label: 'Change', onClick: () => {} } })
          }
        >
          Warning
        </Button>
        <Button onClick={() => toast.info('No new hands found')}>Info</Button>
        <Button onClick={() => toast.loading('Importing — 3/10 files · 1,500 hands', { progress: 0.3 })}>
          Progress
        </Button>
        <Button onClick={() => toast.loading('Importing')}>Unknown end</Button>
        <Button
          onClick={() => {
            // The id ties the later update to this toast, so that the loading message turns into
            // the success instead of a second toast joining it. Each press keeps its own id in its
            // own timer.
            const id = toast.loading('Saving');
            setTimeout(() => toast.update(id, { type: 'success', message: 'Saved', duration: 500 }), 500);
          }}
        >
          Saved soon
        </Button>
      </div>
    </Group>
  );
}

/**
 * `ProgressBar` takes a percentage, 42 for 42%, unlike the toasts above, which take a fraction.
 * Retrying does nothing, so the failed state stays in view. The illustration appears in its
 * default form, in two variants, and once with a size set from outside.
 */
function States() {
  return (
    <Group title="States">
      <EmptyState
        picture={<StateIllustration />}
        title="Your results will appear here"
        text="Import a session to see your winnings over time"
        action={<Button look="main">Import session</Button>}
      />
      <FailedState
        title="These hands could not be read"
        text="Nothing was lost. The file is still where it was."
        onRetry={() => {}}
      />
      <div className="space-y-2">
        <LoadingShape className="h-5 w-2/5" />
        <LoadingShape className="h-5 w-full" />
        <LoadingShape className="h-5 w-4/5" />
      </div>
      <ProgressBar label="Import" pct={42} />
      <div className="flex flex-wrap items-center gap-4">
        <StateIllustration variant="unavailable" />
        <StateIllustration variant="dashboard" className="size-36" />
      </div>
    </Group>
  );
}

/**
 * `as const` keeps the literal types, so the compiler can hold each word against the tones that a
 * badge accepts. Each word is its badge's label and React key too, so none may stand here twice.
 */
const TONES = ['neutral', 'plain', 'max', 'hero', 'warning'] as const;
const PILLS = ['street', 'confirmed', 'recent', 'inkStreet', 'inkConfirmed', 'paper'] as const;
/**
 * Plain strings, for a badge also takes names beyond this list: `Marks` appends two, one of them
 * with capitals and a space. They serve as React keys, so each has to be different.
 */
const ROOMS = ['pokerstars', 'ggpoker', '888', 'partypoker', 'ignition', 'acr', 'winamax', 'coinpoker', 'pokernow'];

/**
 * Each tone is drawn twice, first with a tooltip and then small without one. The suits appear both
 * as characters in the text and as `SuitSign` at the same 20 pixels, which lets the two be
 * compared on one line.
 */
function Marks() {
  return (
    <Group title="Marks">
      <div className="flex flex-wrap gap-2">
        {TONES.map(tone => (
          <ToneBadge key={tone} tone={tone} tooltip={{ title: tone, body: 'What this word means for the hand.' }}>
            {tone}
          </ToneBadge>
        ))}
        {TONES.map(tone => (
          <ToneBadge key={tone} tone={tone} size="sm">
            3-bet
          </ToneBadge>
        ))}
      </div>
      <div className="flex flex-wrap gap-2">
        {PILLS.map(tone => (
          <TonePill key={tone} tone={tone}>
            {tone}
          </TonePill>
        ))}
      </div>
      <p className="flex items-center gap-2 text-[20px]">
        A♠ K♥ Q♦ J♣
        {['s', 'h', 'd', 'c'].map(suit => (
          <SuitSign key={suit} suit={suit} size={20} />
        ))}
        <InsightBarsIcon />
      </p>
      <div className="flex flex-wrap gap-2">
        {[...ROOMS, 'ipoker', 'Lucky River'].map(room => (
          <RoomBadge key={room} room={room} />
        ))}
      </div>
      <div className="flex gap-4">
        <KeyCaps keys={['Mod+o']} />
        <CashOutNote />
      </div>
    </Group>
  );
}

/**
 * The names vary in length, capitals, digits and punctuation, and some have letters beyond ASCII,
 * down to a single "Ö". They are React keys as well, so they must differ.
 */
const NAMES = ['RiverRat77', 'anna', 'Kłopot', 'xX_shark_Xx', 'Bob', 'donk-3000', 'fold2win', 'Ö'];

/**
 * The avatar styles come from the table of renderers, so a new style turns up here by itself; all
 * share one name, which leaves the style as the only difference. The archetypes are written out,
 * so a new one has to be added by hand.
 */
function People() {
  return (
    <Group title="People">
      <div className="flex flex-wrap gap-2">
        {NAMES.map(name => (
          <PlayerFace key={name} name={name} className="size-12 rounded-xl" />
        ))}
      </div>
      <div className="flex flex-wrap gap-2">
        {Object.keys(AVATAR_STYLE_RENDERERS).map(style => (
          <PlayerAvatar key={style} name="Preview" avatarStyle={style} />
        ))}
      </div>
      <div className="flex flex-wrap gap-2">
        {['Fish', 'Calling Station', 'Shark', 'TAG', 'LAG', 'Nit', 'Regular'].map(archetype => (
          <ArchetypeChip key={archetype} archetype={archetype} />
        ))}
      </div>
    </Group>
  );
}

/**
 * The entries carry less and less: the second has no `recentWindow`, the third only
 * `sessionsSince`, and the last just its state. The bars thus have to cope with each figure being
 * absent. The state is the React key, so it may occur only once.
 */
const PATTERN_HEALTH = [
  { state: 'chronic', recentSessionHits: 7, recentWindow: 10 },
  { state: 'occasional', recentSessionHits: 1 },
  { state: 'faded', sessionsSince: 4 },
  { state: 'dormant' },
];

/**
 * The rows come from `MISTAKE_KINDS`, and the place of a kind doubles as its reviewed count: the
 * first shows 0 of 12, the second 1 of 12. That stays within the total for up to thirteen kinds.
 * The rings show both ends of the scale and a value between.
 */
function Patterns() {
  const [isReviewed, setReviewed] = useState(false);
  return (
    <Group title="Patterns">
      <div className="flex items-center justify-between">
        <PatternColumnHeading>Mistake</PatternColumnHeading>
        <PatternColumnHeading isRight>Reviewed</PatternColumnHeading>
      </div>
      {Object.values(MISTAKE_KINDS).map(({ key, label, group }, reviewed) => (
        <div key={key} className="type-small flex items-center gap-3">
          <MistakeKindIcon kind={key} />
          <span className="flex-1" title={group}>
            {label}
          </span>
          <PatternReviewedCount pattern={{ review: { reviewed, total: 12 } }} />
        </div>
      ))}
      <div className="flex items-center gap-2">
        <PatternPill tone="street" text="River" />
        <PatternPill tone="hot" text="3-bet" />
        <PatternPill text="SRP" />
        <BetaTag />
      </div>
      <div className="flex flex-wrap items-center gap-4">
        {PATTERN_HEALTH.map(health => (
          <PatternHealthBars key={health.state} pattern={{ health }} />
        ))}
      </div>
      <div className="flex items-center gap-4 text-accent">
        {[0, 42, 100].map(severity => (
          <ScoreRing key={severity} value={severity} />
        ))}
        <MarkReviewedToggle reviewed={isReviewed} onToggle={() => setReviewed(!isReviewed)} />
      </div>
      <PatternsEmptyState actions={[{ label: 'Import Hands', onClick: () => {}, icon: Upload }]} />
    </Group>
  );
}

/**
 * Enough rows to make drawing them all costly: at 36 pixels each they would be 720,000 pixels
 * high. The array is made once, so the list gets the same one at every render.
 */
const HANDS = Array.from({ length: 20_000 }, (_, index) => index + 1);

/**
 * The hand's number is its key, as it is unique. The winnings are made up from it in steps of a
 * half between 0 and 19.5: hand 1 gives 7 / 2 = 3.5, and hand 6 gives (42 % 40) / 2 = 1.
 */
function LongList() {
  // A place in `HANDS`, not the number of a hand: 0 marks "Hand 1".
  const [chosen, setChosen] = useState(0);
  return (
    <Group title="Long list">
      <VirtualList
        label="Hands"
        items={HANDS}
        keyOf={hand => hand}
        rowHeight={36}
        activeIndex={chosen}
        className="h-56"
        renderRow={(hand, index) => (
          <button
            type="button"
            onClick={() => setChosen(index)}
            className={`type-small flex size-full items-center justify-between rounded-lg px-3 ${index === chosen ? 'bg-white/8' : 'hover:bg-card-hover'}`}
          >
            Hand {hand.toLocaleString()}
            <span className="text-good">+{((hand * 7) % 40) / 2} BB</span>
          </button>
        )}
      />
    </Group>
  );
}

/** What the screen hears of the keys, when nothing else takes them. */
function HeardKeys() {
  // Keys in the order in which they were heard, repeats included. Nothing empties the list while
  // the group is mounted.
  const [heard, setHeard] = useState<string[]>([]);
  // Makes the handler of one key. It appends to the newest list rather than the one of the last
  // render, so two presses in quick succession are both kept.
  const hear = (key: string) => () => setHeard(keys => [...keys, key]);
  // The space bar is listed by name, since a blank would be lost in the joined text. Some of these
  // keys also work controls on this page, as the space bar does a focused button, so the list
  // shows whether a press got past them.
  useKeys({
    Escape: hear('Escape'),
    ' ': hear('Space'),
    t: hear('t'),
    ArrowLeft: hear('ArrowLeft'),
    'Mod+1': hear('Mod+1'),
  });
  // The label lets the output be found by its name. Pressing Escape and then t makes it read
  // "Escape t".
  return (
    <Group title="Keys">
      <output aria-label="Heard keys">{heard.join(' ')}</output>
    </Group>
  );
}

/**
 * `InsightCard` is a card already, so it isn't put into a `Group` and has to repeat the margin and
 * the rule against breaking across columns. The figures are finished strings: sign, unit and
 * rounding are up to the caller, and the negative one has a true minus sign, not a hyphen.
 */
function Insights() {
  return (
    <InsightCard className="mb-4 break-inside-avoid">
      <InsightCardTitle right="last 90 days">Table-count ROI</InsightCardTitle>
      <InsightCardLede>You win more per hand when fewer tables are open.</InsightCardLede>
      <div className="flex items-baseline gap-6">
        <InsightFigure value="+4.2" tone="good" size="xl" />
        <InsightFigure value="−1.8" tone="bad" />
        <InsightFigure value="37%" tone="accent" />
      </div>
      <InsightDivider className="my-4" />
      <div className="flex gap-4">
        <InlineStat label="Hands">1,204</InlineStat>
        <InlineStat label="Time">3h 12m</InlineStat>
      </div>
    </InsightCard>
  );
}

/**
 * The two figures rest on different numbers of tournaments, 12 and 9, and on different lists of
 * rooms, so a mix-up between them would show in the tiles.
 */
const TOURNAMENTS = {
  currency: '$',
  abi: 11.5,
  abiTournaments: 12,
  abiRooms: ['PokerStars', 'GGPoker'],
  roi: 34.2,
  roiTournaments: 9,
  roiRooms: ['PokerStars'],
  roiBuyins: 0,
  roiWon: 0,
  otherCurrencyTournaments: 2,
};

/**
 * The cream mascot gets a paper background, while the dark one stands on the card itself. Both
 * rows have the same sizes and variants, and only the smallest has its animation turned off.
 */
const Coach = () => (
  <Group title="Coach">
    {(['dark', 'cream'] as const).map(tone => (
      <div key={tone} className={classes('flex items-center rounded-lg', tone === 'cream' && 'bg-paper')}>
        <CoachMascot tone={tone} size={200} />
        <CoachMascot tone={tone} size={84} variant="announce" />
        <CoachMascot tone={tone} size={84} variant="compact" />
        <CoachMascot tone={tone} size={28} variant="compact" animate={false} />
      </div>
    ))}
  </Group>
);

/** The results of so many sessions. */
function chartOf(sessions: number, marker?: LineChartData['marker']): LineChartData {
  // A wave on a rising line: it starts at -120, climbs 6 a session on average, and repeats about
  // every 57 sessions. At index 14 it gives 160 + 84 - 120 = 124, so the line crosses zero early
  // on.
  const results = Array.from({ length: sessions }, (_, index) => Math.sin(index / 9) * 160 + index * 6 - 120);
  // Labels and lines all derive from `results`, which keeps them equally long. A result of -120
  // becomes 40 in the second line and -156 in the third, so the lines part to both sides of zero
  // and meet where the result is zero.
  return {
    labels: results.map((_, index) => index + 1),
    lines: [
      {
        name: 'Result',
        values: results,
        color: 'rgba(255, 255, 255, 0.92)',
        isMain: true,
        area: ['rgba(75, 222, 128, 0.20)', 'rgba(75, 222, 128, 0.05)', 'rgba(75, 222, 128, 0)'],
      },
      { name: 'Non-SD', values: results.map(value => -value / 3), color: 'rgba(232, 80, 59, 0.60)' },
      {
        name: 'Showdown',
        values: results.map(value => value * 1.3),
        color: 'rgba(238, 123, 48, 0.55)',
        isDashed: true,
      },
    ],
    // `place` counts from 0 and the title from 1, like the labels: place 0 is "Session 1".
    describe: place => ({ title: `Session ${place + 1} · 214 hands`, notes: ['', 'This session: +12.00 BB'] }),
    formatValue: value => `${value.toFixed(2)} BB`,
    marker,
  };
}
/**
 * The cases that strain a chart: a marker with room on both sides, one right before the end at 118
 * of 0 to 119, the two points that a line needs at least, and far more points than a card is
 * pixels wide.
 */
const CHARTS = [
  chartOf(120, { index: 40, label: 'Started Ostelvan · 5 Jan 2026' }),
  chartOf(120, { index: 118, label: 'Started Ostelvan · 5 Jan 2026' }),
  chartOf(2),
  chartOf(5000),
];
/**
 * A slow wave with quick jumps on top, between -13 and 13. Hand 0 gives 0 + 9 = 9.
 */
const RESULTS = Array.from({ length: 300 }, (_, hand) => Math.sin(hand / 9) * 4 + Math.cos(hand * 7) * 9);
/**
 * One hand for each result, with its place as its id. The cast is needed because just three fields
 * are filled in; code that reads another field of these hands gets undefined.
 */
const PLAYED = RESULTS.map((_, id) => ({ id, hero_cards: 'AhTd', hero_position: 'BU' })) as SessionHand[];

/**
 * The first two charts are equally long and so share one label, which therefore doesn't tell them
 * apart. Of the two progression charts the second gets the first result alone, beside the full
 * list of hands, and so shows how a single point is drawn.
 */
function Wide() {
  return (
    <div className="mx-auto max-w-[1440px] px-6 pb-12">
      <SectionHeading
        title="How Ostelvan"
        accent="works"
        badge={<ToneBadge tone="hero">+4.2 BB/100</ToneBadge>}
        meta="meta"
      >
        <p className="text-text-2">Four steps, and you only do the first one.</p>
      </SectionHeading>
      <StatGrid tiles={6}>
        <StatTile label="Total hands" value="1,204,512" />
        <StatTile label="Sessions" value="5,031" />
        <StatTile label="Profit" value="+$12,408.50" note="+10,412.4 BB" />
        <StatTile label="BB/100" value="+4.21" note={<CashOutNote />} />
        <TournamentStatTiles t={TOURNAMENTS} />
      </StatGrid>
      <div className="mt-4 grid gap-4 md:grid-cols-2">
        {CHARTS.map((chart, place) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: they don't move
          <Card key={place}>
            <LineChart label={`Results over ${chart.labels.length} sessions`} chart={chart} />
          </Card>
        ))}
        <SessionProgressionChart results={RESULTS} hands={PLAYED} onHandClick={() => {}} />
        <SessionProgressionChart results={RESULTS.slice(0, 1)} hands={PLAYED} onHandClick={() => {}} />
      </div>
    </div>
  );
}
