import type { Studio } from '../Studio';
import type { StudioState } from '../StudioState';

/** A test that stays true for as long as the user neither opens or closes anything nor turns to another page. */
export function watchPlace({ store }: Studio): () => boolean {
  const placeOf = ({ openWork, overlays, pageSwitchCounter }: StudioState) => [
    openWork?.project.id,
    openWork?.roomId,
    overlays,
    pageSwitchCounter,
  ];
  const place = placeOf(store.getState());
  return () => placeOf(store.getState()).every((part, k) => part === place[k]);
}

/** The same for what the user opens now: they no longer wait for what they opened before. */
export function turnToNext(studio: Studio): () => boolean {
  studio.store.setState(({ pageSwitchCounter }) => ({ pageSwitchCounter: pageSwitchCounter + 1 }));
  return watchPlace(studio);
}
