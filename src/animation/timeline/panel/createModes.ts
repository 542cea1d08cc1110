import {
  type AnimatableProperty,
  type AnyKeyRef,
  animatableProperties,
  type Keyframe,
  type KeyRef,
  keyframeGroupOf,
  type Layer,
} from '#animation/document';
import { groupName, hasLineFor } from '../rows/timelineLines';
import type { TimelineCore } from './TimelineCore';
import type { PropertyFilter, TimelineState } from './TimelineState';

export type TimelineModes = ReturnType<typeof createModes>;

/** Asks every timeline of the page to show certain properties: the window event "brindlarc:timeline-reveal". */
export interface RevealRequest {
  /** The names of the properties; all twelve when absent. */
  properties?: readonly string[];
  /** Only those that have keys. */
  animatedOnly: boolean;
  /** Besides those that show already. */
  additive: boolean;
}

/** The ways between the timeline's modes. */
export function createModes(core: TimelineCore) {
  const { store } = core;
  const isOverview = () => isOverviewMode(store.getState().mode);

  /** The layers chosen together, else the selected one, else all. */
  function chosenLayers(): readonly Layer[] {
    const { project, selected, layerSelection } = core.input;
    const ids = layerSelection?.length ? layerSelection : selected ? [selected] : null;
    return ids ? project.layers.filter(({ id }) => ids.includes(id)) : project.layers;
  }

  /** Without repeating a selection that stands: the owner may drop the selected keys with it. */
  function select(layerId: string) {
    const { selected, layerSelection, onSelect } = core.input;
    if (selected !== layerId || layerSelection) onSelect(layerId);
  }

  function keepKeyOf(layerId: string, property?: AnimatableProperty) {
    const key = core.input.selectedKeys.at(-1);
    if (key && (key.layerId !== layerId || key.property !== property)) core.input.onSelectKeys([]);
  }

  /** The key dock turns to the same property, or its buttons would be about another one. */
  function activate(layerId: string, property: AnimatableProperty) {
    const dockGroup = keyframeGroupOf(property);
    store.setState(({ activeProperties }) => ({
      activeProperties: { ...activeProperties, [layerId]: property },
      ...(dockGroup && { dockGroup }),
    }));
  }

  function expand(layerIds: Iterable<string>) {
    store.setState(({ expanded }) => ({ expanded: new Set([...expanded, ...layerIds]) }));
  }

  function openLineOf({ layerId, property }: KeyRef) {
    store.setState(({ folded, collapsed, filters }) => {
      const { [layerId]: filter, ...others } = filters;
      const isLeftOut = filter !== undefined && filter !== 'animated' && !filter.includes(property);
      return {
        folded: folded === layerId ? null : folded,
        collapsed: new Set([...collapsed].filter((name) => name !== groupName(layerId, property))),
        filters: isLeftOut ? { ...others, [layerId]: [...filter, property] } : filters,
      };
    });
    if (core.input.selected !== layerId) expand([layerId]);
  }

  const modes = {
    isOverview,
    select,
    activate,
    expand,

    /** Shows the editor of one property. */
    openProperty(layerId: string, property: AnimatableProperty, withCurve = false) {
      const { mode, isCurveOpen } = store.getState();
      const isOpen = mode === 'property';
      keepKeyOf(layerId, property);
      select(layerId);
      activate(layerId, property);
      store.setState({
        mode: 'property',
        effect: null,
        isCurveOpen: withCurve || (isOpen && isCurveOpen),
        ...((withCurve || !isOpen) && { isKeyEditorOpen: false }),
      });
    },

    /** Shows a layer among the others. */
    focusLayer(layerId: string, property?: AnimatableProperty) {
      keepKeyOf(layerId, property);
      select(layerId);
      store.setState({ mode: 'layer', ...closed, folded: null });
      if (property) activate(layerId, property);
    },

    /** Selects what is worked on in a line of the overview; the editors of one property show only what is selected. */
    workOn(layerId: string, property: AnimatableProperty) {
      if (isOverview()) modes.focusLayer(layerId, property);
    },

    /** Makes a key the only selected one and brings the playhead to it. */
    goToKey(ref: KeyRef, { time }: Pick<Keyframe, 'time'>) {
      if (isOverview()) modes.focusLayer(ref.layerId, ref.property);
      else modes.openProperty(ref.layerId, ref.property);
      core.input.onTime(time);
      core.input.onSelectKeys([ref]);
    },

    /** One step back towards all layers. */
    stepOut() {
      const { mode, effect } = store.getState();
      core.input.onSelectKeys([]);
      store.setState(closed);
      if (mode === 'effects' && effect) store.setState({ effect: null });
      else if (!isOverview()) store.setState({ mode: 'layer', effect: null });
      else {
        store.setState({ mode: 'layers', expanded: new Set() });
        core.input.onDeselect?.();
      }
    },

    showLayerTools() {
      core.input.onSelectKeys([]);
      store.setState({ mode: 'layer', ...closed, effect: null });
    },

    /** Shows all properties of the chosen layers again. */
    showAllProperties() {
      const targets = chosenLayers();
      store.setState(({ filters }) => ({
        filters: Object.fromEntries(
          Object.entries(filters).filter(([id]) => !targets.some((layer) => layer.id === id)),
        ),
      }));
      expand(targets.map(({ id }) => id));
    },

    reveal({ properties, animatedOnly, additive }: RevealRequest) {
      const targets = chosenLayers();
      if (!targets.length) return;
      const { filters, collapsed } = store.getState();
      const revealed = targets.map((layer): [string, PropertyFilter] => {
        if (animatedOnly && !additive) return [layer.id, 'animated'];
        const animated = animatableProperties.filter((property) => layer.tracks[property]?.length);
        const filter = filters[layer.id] ?? [];
        const before = filter === 'animated' ? animated : filter;
        const wanted = (animatedOnly ? animated : animatableProperties).filter(
          (property) => properties?.includes(property) ?? true,
        );
        return [layer.id, [...new Set([...(additive ? before : []), ...wanted])]];
      });
      store.setState({
        filters: { ...filters, ...Object.fromEntries(revealed) },
        collapsed: new Set([...collapsed].filter((name) => !targets.some(({ id }) => name.startsWith(`${id}:`)))),
        mode: core.layer() ? 'layer' : 'layers',
        isCurveOpen: false,
        effect: null,
      });
      expand(targets.map(({ id }) => id));
    },

    /** Shows a key that was selected elsewhere. */
    showKey(key: AnyKeyRef) {
      const { layerId } = key;
      if (key.effectId !== undefined) {
        const { effectId, parameter } = key;
        const { mode, effect } = store.getState();
        const isShown = mode === 'effects' && effect?.effectId === effectId && effect.parameter === parameter;
        if (!isShown) store.setState({ ...closed, mode: 'effects', effect: { layerId, effectId, parameter } });
        return;
      }
      activate(layerId, key.property);
      if (!isOverview()) store.setState({ mode: 'property', effect: null });
      else if (!hasLineFor(key, store.getState(), core.input)) openLineOf(key);
    },
  };
  return modes;
}

/** All layers show, each with its properties. */
export function isOverviewMode(mode: TimelineState['mode']): boolean {
  return mode === 'layers' || mode === 'layer';
}

const closed = { isCurveOpen: false, isKeyEditorOpen: false } satisfies Partial<TimelineState>;
