import { createStore } from 'zustand/vanilla';
import { derivedStore, type ReadableStore } from '#platform';
import type { TimelineOwner } from './TimelineOwner';
import type { OpenOnLayer, TimelineState } from './TimelineState';

export interface TimelineStore extends ReadableStore<TimelineState> {
  setState(change: Partial<TimelineState> | ((state: TimelineState) => Partial<TimelineState>)): void;
}

/** What only the timeline knows. Whatever was opened on a layer is open until the owner selects something else. */
export function createTimelineStore({ shown }: Pick<TimelineOwner, 'shown'>): TimelineStore {
  /** Made anew each time something else is selected, so that a layer to which people come back begins anew, too. */
  let selection = { layerId: null as string | null, isChoosing: false };
  let openedIn = selection;
  const key = shown.getState().selectedKeys.at(-1);
  const own = createStore<TimelineState>(() => ({
    mode: 'layers',
    ...nothingOpen,
    expanded: new Set(),
    collapsed: new Set(),
    filters: {},
    activeProperties: key?.property ? { [key.layerId]: key.property } : {},
    dockGroup: 'position',
    keyMenu: null,
    snapGuide: null,
    zoom: 1,
    centerTime: null,
    holdTime: null,
    width: 370,
    height: 0,
  }));

  const store = derivedStore<TimelineState>([own, shown], () => {
    const { selected: layerId, layerSelection } = shown.getState();
    const isChoosing = layerSelection !== null;
    if (layerId !== selection.layerId || isChoosing !== selection.isChoosing) selection = { layerId, isChoosing };
    if (openedIn === selection) return own.getState();
    return { ...own.getState(), ...nothingOpen, mode: layerId === null || isChoosing ? 'layers' : 'layer' };
  });

  return {
    ...store,
    setState(change) {
      const state = store.getState();
      openedIn = selection;
      own.setState({ ...state, ...(typeof change === 'function' ? change(state) : change) });
    },
  };
}

const nothingOpen = {
  isCurveOpen: false,
  isKeyEditorOpen: false,
  effect: null,
  folded: null,
} satisfies Omit<OpenOnLayer, 'mode'>;
