/*
 * Finds the lucide component for an icon's name, with a question mark for names that the map
 * doesn't hold.
 */
import {
  Aperture,
  ArrowUpRight,
  Ban,
  Bomb,
  ChevronsRight,
  CircleDot,
  CircleQuestionMark,
  CircleX,
  Clock,
  Flame,
  Footprints,
  Hammer,
  Hand,
  HandMetal,
  type LucideIcon,
  OctagonX,
  Phone,
  PhoneCall,
  Rocket,
  Shield,
  Sword,
  Swords,
  Target,
  TrendingUp,
  X,
  Zap,
} from 'lucide-react';

/**
 * XCircle and XOctagon are looked up under those names, though their components are imported as
 * CircleX and OctagonX.
 */
const SPOT_ICONS = new Map<string, LucideIcon>(
  Object.entries({
    ...{ TrendingUp, Footprints, Sword, ChevronsRight, Flame, Shield, Zap, Phone, PhoneCall, X },
    ...{ Target, Bomb, Rocket, Clock, ArrowUpRight, Hand, Hammer, XCircle: CircleX, HandMetal, Swords },
    ...{ XOctagon: OctagonX, CircleDot, Aperture, Ban },
  }),
);

export const spotIcon = (name: string) => SPOT_ICONS.get(name) ?? CircleQuestionMark;
