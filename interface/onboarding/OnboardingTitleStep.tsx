import { Halo, OpeningMark } from './marks';

/** The first seconds. They lead on by themselves. */
export const OnboardingTitleStep = () => (
  <div className="flex flex-col items-center">
    <Halo size={172}>
      <OpeningMark />
    </Halo>
    <h1 className="mt-6 animate-ov-word font-bold text-[56px] leading-[64px]">Ostelvan</h1>
    <p className="mt-2 animate-ov-soft text-[18px]">Level up your game</p>
    <div className="mt-8 h-[1.5px] w-[108px] animate-ov-fade-delayed overflow-hidden rounded-full bg-white/10">
      <div className="h-full animate-ov-fill-x bg-accent" />
    </div>
  </div>
);
