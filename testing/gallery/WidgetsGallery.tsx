import { RangeGrid } from '../../interface/widgets';
import { RangePainter } from './RangePainter';

const RANGE = {
  AA: 1,
  AKs: 1,
  AQs: 0.05,
  AJs: 0.5,
  ATs: 0.3,
  KK: 1,
  QQ: 0.8,
  AKo: 0.6,
  AQo: 0.12,
  KQs: 1,
  JTs: 0.4,
  T9s: 1,
};
const ACTIONS = {
  AA: 'raise',
  AKs: 'raise',
  KK: 'call',
  QQ: 'fold',
  AKo: '3bet',
  AQo: 'mixed',
  KQs: 'bluff',
  JTs: 'check',
  T9s: 'checkraise',
};
const COLORS = {
  AA: 'bg-success',
  AKs: 'bg-success',
  KK: 'bg-primary',
  QQ: 'bg-dark-highlight',
  AKo: 'bg-danger',
  AQo: 'bg-gradient-mixed',
  KQs: 'bg-warning',
  JTs: 'bg-info',
  T9s: 'bg-purple',
};

export function WidgetsGallery() {
  return (
    <main className="flex h-full flex-wrap items-start gap-6 overflow-y-auto p-6">
      <RangeGrid range={RANGE} cellSize={24} highlightHand="AKs" />
      <RangeGrid range={RANGE} cellSize={60} actionMap={ACTIONS} customColors={COLORS} highlightHand="AKs" />
      <div className="w-[560px]">
        <RangePainter />
      </div>
    </main>
  );
}
