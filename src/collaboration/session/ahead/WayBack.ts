import { placeAfter, type Ways } from '../SessionStage';

/** Where that stands which the server lost with an older backup, and this device still knows. `steps` has every way from one place to another. */
export type WayBack =
  | 'nothingLost'
  /** It goes to the server before anything else does. */
  | 'givenBack'
  /** Somebody was faster, or the server has no room for it. Then the user decides. */
  | 'refused';

const steps = {
  lacksSomething: 'givenBack',
  /** The very same as it was when it was refused. */
  lacksTheSame: { nothingLost: 'givenBack' },
  lacksNothing: { givenBack: 'nothingLost' },
  tookIt: { givenBack: 'nothingLost' },
  refusedIt: { givenBack: 'refused' },
} satisfies Record<string, Ways<WayBack>>;

/** What the server said. */
export type Answer = keyof typeof steps;

export function wayBackAfter(place: WayBack, answer: Answer): WayBack {
  return placeAfter<WayBack>(place, steps[answer]);
}
