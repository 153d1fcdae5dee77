import {
  Anchor,
  ArrowDownToLine,
  ArrowUpToLine,
  Ban,
  ChevronsUp,
  CircleDollarSign,
  CloudRain,
  Coins,
  Crown,
  DoorOpen,
  Flag,
  Gauge,
  Gem,
  Gift,
  HandCoins,
  Hourglass,
  Layers,
  LogOut,
  type LucideIcon,
  Magnet,
  Minus,
  PhoneCall,
  Rocket,
  Scale,
  Shield,
  ShieldBan,
  ShieldCheck,
  Shuffle,
  Split,
  Target,
  TrendingDown,
  TrendingUp,
  Umbrella,
  UsersRound,
  VenetianMask,
  X,
  Zap,
} from 'lucide-react';
import type { Play } from '../../poker/actionCodes';
import type { ReadIcon } from '../../reads/fired/firedRead';
import type { ChipIcon } from '../../reads/outlook/chips';
import type { ReadWordIcon } from '../../reads/readWord/readWord';

/** Beside a reason that fired. */
export const READ_ICONS: Record<ReadIcon, LucideIcon> = {
  free_call: Gift,
  knife_edge: Scale,
  behind_price: CircleDollarSign,
  raises_live: ChevronsUp,
  customers: Coins,
  takes_it_down: Flag,
  one_class: UsersRound,
  arrives_weak: TrendingDown,
  high_behind: TrendingDown,
  top_range: ArrowUpToLine,
  bottom_range: ArrowDownToLine,
  range_edge: Crown,
  blockers: ShieldBan,
  intact: Target,
  still_bluffs: VenetianMask,
  other_line: Split,
  pressure: Gauge,
  card_hit: Zap,
};

/** Beside a tag. */
export const CHIP_ICONS: Record<ChipIcon, LucideIcon> = {
  'shield-check': ShieldCheck,
  shield: Shield,
  umbrella: Umbrella,
  hourglass: Hourglass,
  magnet: Magnet,
  layers: Layers,
  anchor: Anchor,
  'door-open': DoorOpen,
  'cloud-rain': CloudRain,
  rocket: Rocket,
  scale: Scale,
  zap: Zap,
  ban: Ban,
  'hand-coins': HandCoins,
  'venetian-mask': VenetianMask,
};

/** Beside the name of the play. */
export const READ_WORD_ICONS: Record<ReadWordIcon, LucideIcon> = {
  bluff_catcher: Shield,
  protection: Umbrella,
  value_premium: Gem,
  equity_realization: TrendingUp,
  clear_value: Coins,
  give_up: LogOut,
  trap: Magnet,
  mixed: Shuffle,
};

/** Beside what the solver does. */
export const VERDICT_ICONS: Record<Play, LucideIcon> = {
  bet: Coins,
  raise: Coins,
  call: PhoneCall,
  fold: X,
  check: Minus,
};
