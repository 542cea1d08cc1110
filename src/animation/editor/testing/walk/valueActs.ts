/*
 * Changes property values and fills with random input, either in one call or as a gesture. Typed
 * values go straight to the editor, while the pad and the fill mixer first send a start and then
 * give drag the functions for update, commit and cancel. The phases of one gesture must name the
 * same layer, and those of a fill also the same id.
 */
import type { LayerGradient } from '#animation/document';
import { timelineCallbacks } from '../../screen/timeline/timelineCallbacks';
import { type Act, anyColor, anyLayer, anyProperty, anyValue, drag, selectedLayer, type Walker } from './Walker';

/** Typed values. */
export const valueActs: Record<string, Act> = {
  'type a value'(walker) {
    const property = anyProperty(walker);
    walker.editor.values.setSelectedLayerValues({ [property]: anyValue(walker, property) });
  },
  'toggle a key in the panel'(walker) {
    walker.editor.keys.toggleSelectedLayerKeys(anyProperty(walker));
  },
  'type a value in the timeline'(walker) {
    const property = anyProperty(walker);
    const id = anyLayer(walker)?.id ?? '';
    walker.editor.values.setPropertyValueAtPlayhead(id, property, anyValue(walker, property));
  },
  'animate a property'(walker) {
    const id = anyLayer(walker)?.id ?? '';
    timelineCallbacks(walker.editor).onToggleAnimation?.(id, anyProperty(walker));
  },
};

export const padActs: Record<string, Act> = {
  'turn the value pad'(walker) {
    const { values } = walker.editor;
    const { id = '' } = anyLayer(walker) ?? {};
    const property = anyProperty(walker);
    // Kept outside move because the commit repeats the last updated value; a release without a
    // move would commit 0.
    let value = 0;
    // When the start is turned down, drag is not called, so no update or commit follows.
    if (!values.adjustLayerValues(id, {}, 'start')) return;
    const move = () => {
      value = anyValue(walker, property);
      values.adjustLayerValues(id, { [property]: value }, 'update');
    };
    drag(
      walker,
      move,
      () => values.adjustLayerValues(id, { [property]: value }, 'commit'),
      () => values.adjustLayerValues(id, {}, 'cancel'),
    );
  },
};

/**
 * Counts across all walkers, so each mix gets an id of its own: walk-0, then walk-1.
 */
let fillEdits = 0;

export const fillActs: Record<string, Act> = {
  'mix a fill'(walker) {
    const { values } = walker.editor;
    const layer = selectedLayer(walker);
    if (!layer || layer.locked) return;
    const id = `walk-${fillEdits++}`;
    values.previewFillChange(layer.id, { id, phase: 'start' });
    drag(
      walker,
      () => {
        const fill = anyColor(walker);
        const patch = walker.chance.is(0.5) ? { fill } : { fill, fillGradient: anyGradient(walker) };
        values.previewFillChange(layer.id, { id, phase: 'update', patch });
      },
      () => values.previewFillChange(layer.id, { id, phase: 'commit' }),
      () => values.previewFillChange(layer.id, { id, phase: 'cancel' }),
    );
  },
};

function anyGradient(walker: Walker): LayerGradient {
  const { chance } = walker;
  const type = chance.pick(['linear', 'radial'] as const);
  const [width, height] = [chance.number(1, 500), chance.number(1, 500)];
  // Sorted because the stops below keep the order of this list, and their offsets should rise.
  const offsets = Array.from({ length: chance.whole(2, 6) }, () => chance.number(0, 1)).sort((a, b) => a - b);
  // With width 200 and height 100 the matrix is [200, 0, 0, 100, -100, -50]. It takes the point
  // 0.5, 0.5 to 0, 0, so the gradient is centred on the origin.
  return {
    type,
    coordinates: type === 'linear' ? [0, 0.5, 1, 0.5] : [0.5, 0.5, chance.number(0, 10), 0.5, 0.5, 0],
    matrix: [width, 0, 0, height, -width / 2, -height / 2],
    width,
    height,
    spread: chance.pick(['pad', 'reflect', 'repeat']),
    stops: offsets.map((offset) => ({ offset, color: anyColor(walker), opacity: chance.number(0, 1) })),
  };
}
