/*
 * Shows two switches on one state, the second reversed: turning it on turns the first off. The
 * disabled one follows the first.
 */
import { useState } from 'react';
import { Switch } from '../../../interface/pieces/Switch';

export function Scene() {
  const [isOn, setOn] = useState(true);
  return (
    <>
      <Switch label="Table sounds" hint="Chips, cards and checks while a hand replays." isOn={isOn} onChange={setOn} />
      <Switch label="Player names" isOn={!isOn} onChange={value => setOn(!value)} />
      <Switch label="Disabled" isOn disabled onChange={() => {}} />
    </>
  );
}
