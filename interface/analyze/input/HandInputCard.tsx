/*
 * Edits the draft of a hand and sends it. Text and pictures live in the shared hand state, not in
 * the card, so what is typed, pasted or picked goes there and comes back through useShownHand.
 * Enter and the Analyze button both end in submitHand, which takes the draft from that state.
 * While a run is in progress or pictures are being read, the text field, the picture button and
 * the Analyze button are locked.
 */
import { ImagePlus, LoaderCircle, Sparkles, X } from 'lucide-react';
import {
  type ChangeEvent,
  type ClipboardEvent,
  type KeyboardEvent,
  type RefObject,
  useEffect,
  useRef,
  useState,
} from 'react';
import { countOf } from '../../../words/forms';
import { Button } from '../../pieces';
import { IconButton } from '../../pieces/IconButton';
import { Tooltip } from '../../pieces/Tooltip';
import { changeShown, useShownHand } from '../flow/handFlow';
import { addScreenshots, removeScreenshot } from '../flow/screenshots';
import { submitHand } from '../flow/tellHand';
import { isInProgress } from '../flow/toldHand';
import { AnalysisModePicker } from '../options/AnalysisModePicker';
import { chooseOption, useAnalysisOptions } from '../options/analysisOptions';
import { OPTION_BUTTON } from '../options/OptionPanel';
import { ReviewToggle } from '../options/ReviewToggle';
import { StakePicker } from '../options/StakePicker';

/**
 * Narrows the file picker only. Pasted files are tested in onPaste, by their "image/" prefix.
 */
const IMAGE_TYPES = 'image/png,image/jpeg,image/webp,image/gif';

const images = (count: number) => countOf(count, 'image');

type HandInputCardProps = {
  /**
   * Owned by InputBody, which moves the focus into the field when the phase turns idle or an
   * example was chosen.
   */
  field: RefObject<HTMLTextAreaElement | null>;
  /**
   * Whether the list of examples is open right now; it decides between "Hide examples" and "See
   * examples".
   */
  hasExamples: boolean;
  onToggleExamples: () => void;
  /** The player begins to write. */
  onFocus: () => void;
};

/** Where a hand is told in words or shown in pictures. */
export function HandInputCard({ field, hasExamples, onToggleExamples, onFocus }: HandInputCardProps) {
  const text = useShownHand(hand => hand.text);
  const screenshots = useShownHand(hand => hand.screenshots);
  const isReading = useShownHand(hand => hand.isReadingImages);
  // The selector gets the whole hand and tests its phase: true from 'rocket' through 'llm', false
  // for 'confirm', 'clarification' and 'error', where the field can be edited again.
  const isBusy = useShownHand(isInProgress);
  const options = useAnalysisOptions();
  // The same test as in submitHand: pictures alone are enough, spaces alone are not.
  const isEmpty = !text.trim() && screenshots.length === 0;

  // Enter sends and Shift+Enter makes a new line. While an input method is composing, Enter
  // belongs to it, so the hand isn't sent with a half-written word.
  function onKeyDown(event: KeyboardEvent) {
    if (event.key !== 'Enter' || event.shiftKey || event.nativeEvent.isComposing) return;
    // Without this the textarea would also take the Enter as a line break.
    event.preventDefault();
    // Needs no test for an empty draft, since submitHand returns early when there is neither text
    // nor a picture.
    void submitHand();
  }
  // Takes over only when the clipboard holds a picture; plain text falls through to the browser's
  // own paste. With a picture the default is stopped, so text that comes along with it is not
  // inserted.
  function onPaste(event: ClipboardEvent) {
    const pasted = [...event.clipboardData.files].filter(({ type }) => type.startsWith('image/'));
    if (pasted.length === 0) return;
    event.preventDefault();
    addScreenshots(pasted);
  }

  return (
    <section aria-label="Tell a hand" className="rounded-card border border-line-strong bg-raised p-4 shadow-raised">
      <header className="type-small mb-2 flex items-center justify-between gap-4">
        <label htmlFor="told-hand" className="font-semibold" aria-live="polite">
          {isReading && `Reading ${screenshots.length > 1 ? 'images' : 'image'}...`}
          {!isReading && (isBusy ? 'Analyzing...' : 'What happened in your hand?')}
        </label>
        <span className="shrink-0 text-text-2">
          {screenshots.length > 0 && !text.trim() && `${images(screenshots.length)} attached · `}⏎ to analyze
        </span>
      </header>
      {screenshots.length > 0 && <Screenshots files={screenshots} />}
      <textarea
        ref={field}
        id="told-hand"
        rows={2}
        value={text}
        disabled={isBusy || isReading}
        onChange={({ target }) => changeShown({ text: target.value })}
        onFocus={onFocus}
        onKeyDown={onKeyDown}
        onPaste={onPaste}
        placeholder={
          screenshots.length > 0
            ? 'Add optional context about this hand...'
            : 'Describe your hand... BU opened 2.5x, I 3-bet from BB with AKs...'
        }
        className="field-sizing-content max-h-52 min-h-12 w-full resize-none overflow-y-auto bg-transparent outline-none placeholder:text-text-3 disabled:opacity-60"
      />
      <footer className="mt-3 flex flex-wrap items-center gap-1">
        <button type="button" disabled={isBusy} onClick={onToggleExamples} className={OPTION_BUTTON}>
          {hasExamples ? 'Hide examples' : 'See examples'}
        </button>
        <Divider />
        <AnalysisModePicker modelMode={options.modelMode} setModelMode={chooseOption.mode} />
        <StakePicker stakeContext={options.stakeContext} setStakeContext={chooseOption.stake} />
        <ReviewToggle enabled={options.isReviewed} onChange={chooseOption.review} />
        <Divider />
        <ScreenshotButton count={screenshots.length} isDisabled={isBusy || isReading} />
        <Button
          look="main"
          className="ml-auto"
          disabled={isBusy || isReading || isEmpty}
          onClick={() => void submitHand()}
        >
          {isBusy ? (
            <LoaderCircle size={16} strokeWidth={1.75} className="animate-spin" aria-hidden />
          ) : (
            <Sparkles size={16} strokeWidth={1.75} aria-hidden />
          )}
          {isBusy ? 'Analyzing...' : 'Analyze'}
        </Button>
      </footer>
    </section>
  );
}

const Divider = () => <span className="mx-1 h-4 w-px bg-line-strong" />;

/**
 * The visible button stands in for the hidden file input and opens its chooser by a click through
 * the ref. The input stays mounted beside the button, which is why the ref is set by the time of a
 * press.
 */
function ScreenshotButton({ count, isDisabled }: { count: number; isDisabled: boolean }) {
  const picker = useRef<HTMLInputElement>(null);
  function onChange({ target }: ChangeEvent<HTMLInputElement>) {
    // Copied into an array before the next line, because clearing the value also empties the
    // input's list of files. A missing list adds nothing.
    addScreenshots([...(target.files ?? [])]);
    target.value = ''; // or the same file could not be chosen again
  }
  return (
    <>
      <Tooltip text="Upload or paste (Ctrl+V) screenshots">
        <button type="button" disabled={isDisabled} onClick={() => picker.current!.click()} className={OPTION_BUTTON}>
          <ImagePlus size={16} strokeWidth={1.75} aria-hidden />
          {count > 0 ? (
            images(count)
          ) : (
            <>
              Image <span className="type-badge rounded-[5px] bg-accent/15 px-1.5 text-[12px] text-accent">new</span>
            </>
          )}
        </button>
      </Tooltip>
      <input ref={picker} type="file" accept={IMAGE_TYPES} multiple hidden onChange={onChange} />
    </>
  );
}

/**
 * Shows the attached pictures in the order in which they will be read, so "Hand screenshot 2" here
 * is "Screenshot 2 of 3" in the text that readScreenshots builds from three files. The place is
 * part of the key because name and time of change are equal for a picture attached twice.
 */
const Screenshots = ({ files }: { files: File[] }) => (
  <div className="mb-3">
    <ul className="flex gap-2 overflow-x-auto py-2">
      {files.map((file, place) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: the same picture may be attached twice
        <li key={`${file.name} ${file.lastModified} ${place}`} className="relative shrink-0">
          <Preview file={file} description={`Hand screenshot ${place + 1}`} />
          <IconButton
            icon={X}
            label={`Remove screenshot ${place + 1}`}
            onClick={() => removeScreenshot(file)}
            className="-top-2 -right-2 absolute size-7! rounded-full! border border-line-strong bg-raised-2!"
          />
        </li>
      ))}
    </ul>
    <p className="type-small text-text-2">
      {files.length === 1
        ? 'We will extract the hand from this image'
        : `We will combine ${files.length} screenshots into one hand`}
    </p>
  </div>
);

/**
 * Shows a local file through an object URL. The first render has no `src`, as the URL is made in
 * the effect afterwards.
 */
function Preview({ file, description }: { file: File; description: string }) {
  const [url, setUrl] = useState<string>();
  // Creating and revoking are paired in one effect: an object URL keeps its file in memory until
  // it is revoked. The cleanup runs when another file comes in and when the preview goes away, and
  // `own` makes sure that it revokes the URL of its own run, not a newer one from the state.
  useEffect(() => {
    const own = URL.createObjectURL(file);
    setUrl(own);
    return () => URL.revokeObjectURL(own);
  }, [file]);
  return <img src={url} alt={description} className="h-16 w-24 rounded-lg border border-line-strong object-cover" />;
}
