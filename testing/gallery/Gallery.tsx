import { Copy, Ellipsis, Pencil, Search, Trash2, Upload } from 'lucide-react';
import { type ReactNode, useState } from 'react';
import { ConfirmDialogProvider } from '../../interface/app/dialogs/ConfirmDialogProvider';
import { type ConfirmOptions, confirmDialog } from '../../interface/app/dialogs/confirmDialog';
import { FeedbackDialog } from '../../interface/app/dialogs/FeedbackDialog';
import { ImportScopeDialogProvider } from '../../interface/app/dialogs/ImportScopeDialog';
import { ImportSourceDialogProvider } from '../../interface/app/dialogs/ImportSourceDialog';
import { chooseImportScope } from '../../interface/app/dialogs/importScope';
import { chooseImportSource } from '../../interface/app/dialogs/importSource';
import { Button } from '../../interface/app/pieces/Button';
import { Card } from '../../interface/app/pieces/Card';
import { Dialog } from '../../interface/app/pieces/Dialog';
import { Field } from '../../interface/app/pieces/Field';
import { IconButton } from '../../interface/app/pieces/IconButton';
import { Menu } from '../../interface/app/pieces/Menu';
import { SegmentedControl } from '../../interface/app/pieces/SegmentedControl';
import { Switch } from '../../interface/app/pieces/Switch';
import { Tabs } from '../../interface/app/pieces/Tabs';
import { TextArea } from '../../interface/app/pieces/TextArea';
import { Tooltip } from '../../interface/app/pieces/Tooltip';
import { useToast } from '../../interface/app/toasts/ToastProvider';

export function Gallery() {
  return (
    <main className="h-full overflow-y-auto">
      <div className="mx-auto max-w-[1440px] columns-1 gap-4 p-6 md:columns-2 xl:columns-3">
        <Buttons />
        <Fields />
        <Choices />
        <Dialogs />
        <Toasts />
      </div>
    </main>
  );
}

const Group = ({ title, children }: { title: string; children: ReactNode }) => (
  <Card className="mb-4 break-inside-avoid space-y-4">
    <h2 className="type-caption text-text-2">{title}</h2>
    {children}
  </Card>
);

const MENU = [
  { label: 'Rename', icon: Pencil, choose: () => {} },
  { label: 'Copy', icon: Copy, keys: ['mod', 'C'], choose: () => {} },
  { label: 'Move', isDisabled: true, choose: () => {} },
  'separator' as const,
  { label: 'Delete', icon: Trash2, isDangerous: true, choose: () => {} },
];

function Buttons() {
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

function Fields() {
  return (
    <Group title="Fields">
      <Field label="Search players" isLabelHidden icon={Search} placeholder="Search players" />
      <Field label="Screen name" hint="As it stands in your hand histories." placeholder="RiverRat77" />
      <Field label="Folder" defaultValue="C:\Poker\Hands" error="This folder no longer exists." />
      <TextArea label="Notes" placeholder="What did you notice?" />
      <Field label="Disabled" disabled defaultValue="Not now" />
    </Group>
  );
}

function Choices() {
  const [tab, setTab] = useState('hands');
  const [range, setRange] = useState('30d');
  const [isOn, setIsOn] = useState(true);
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

function Dialogs() {
  const [isFeedbackOpen, setIsFeedbackOpen] = useState(false);
  const [answer, setAnswer] = useState('');
  const ask = async (question: Promise<unknown>) => setAnswer(String(await question));
  return (
    <Group title="Dialogs">
      <div className="flex flex-wrap gap-2">
        <Button onClick={() => ask(confirmDialog(DELETE))}>Confirm</Button>
        <Button onClick={() => ask(chooseImportScope())}>Import scope</Button>
        <Button onClick={() => ask(chooseImportSource())}>Import source</Button>
        <Button onClick={() => setIsFeedbackOpen(true)}>Feedback</Button>
      </div>
      <output className="type-small text-text-2">{answer}</output>
      <FeedbackDialog isOpen={isFeedbackOpen} onClose={() => setIsFeedbackOpen(false)} />
      <ConfirmDialogProvider />
      <ImportScopeDialogProvider />
      <ImportSourceDialogProvider />
    </Group>
  );
}

const DELETE: ConfirmOptions = {
  title: 'Delete Session',
  message:
    'Delete this session and its imported file with all hands? That file also covers 2 other sessions, which will be deleted too. This cannot be undone.',
  confirmLabel: 'Delete',
  variant: 'danger',
};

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
      </div>
    </Group>
  );
}
