import { expect, test } from 'vitest';
import { type AnimatableProperty, animatableProperties, parseProjectFile } from '#animation/document';
import type { Editor } from '../Editor';
import { createTestEditor } from '../testing/createTestEditor';
import { keyedProject } from '../testing/keyedProject';

test('after any edit, undo, redo or reopening, the project can be read from its file', () => {
  const seed = Number(process.env.SEED ?? Math.floor(Math.random() * 1e6) + 1);
  console.log(`Random edits with SEED=${seed}`);
  const random = randomNumbers(seed);
  const names = Object.keys(edits);
  for (let run = 0; run < 12; run++) {
    let { editor } = createTestEditor(keyedProject());
    for (let step = 0; step < 60; step++) {
      const name = names[Math.floor(random() * names.length)];
      edits[name](editor, random);
      const file = JSON.stringify(editor.state.project);
      expect(() => parseProjectFile(file), `run ${run}, step ${step}: ${name}`).not.toThrow();
      if (random() < 0.03) ({ editor } = createTestEditor(parseProjectFile(file)));
    }
  }
});

type Edit = (editor: Editor, random: () => number) => void;

const edits: Record<string, Edit> = {
  select: (editor, random) => editor.layers.selectLayer(anyLayer(editor, random), random() < 0.3),
  seek: ({ playback }, random) => playback.seekTime(random() * 4),
  type: ({ values }, random) => values.setSelectedLayerValues({ [anyProperty(random)]: anyValue(random) }),
  pad(editor, random) {
    const id = anyLayer(editor, random);
    const property = anyProperty(random);
    editor.values.adjustLayerValues(id, {}, 'start');
    editor.values.adjustLayerValues(id, { [property]: anyValue(random) }, random() < 0.5 ? 'commit' : 'update');
  },
  key: (editor, random) => editor.keys.toggleKeyAtPlayhead(anyLayer(editor, random), anyProperty(random)),
  pair: (editor, random) => editor.keys.togglePairedKeys(anyLayer(editor, random), 'scale'),
  editKey: ({ keys }, random) => keys.editSelectedKey({ value: anyValue(random), time: random() * 5 }, random() < 0.7),
  moveKeys: ({ keys, state }, random) => keys.moveKeysBatch(state.selectedKeys, random() * 4 - 2, random() < 0.7),
  duplicateKeys: ({ keys, state }) => keys.duplicateKeys(state.selectedKeys),
  autoKey: ({ screen }) => screen.toggleAutoKey(),
  duplicate: ({ layers }) => layers.duplicateSelectedLayer(),
  delete: ({ layers }, random) => random() < 0.3 && layers.deleteSelectedLayers(),
  group: ({ layers }) => layers.groupSelectedLayers(),
  split: ({ layers }) => layers.splitSelectedLayer(),
  trim: ({ layers }, random) => layers.trimSelectedLayer(random() < 0.5 ? 'in' : 'out'),
  slide: ({ layers }, random) => layers.slideSelectedLayer(random() < 0.5 ? 'in' : 'out'),
  align: ({ layers }) => layers.alignSelectionToComposition('x', 'max'),
  effect: ({ layers }) => layers.addEffectToSelectedLayer('blur'),
  shape: ({ layers }) => layers.addShapeLayer('star'),
  motion: ({ layers }) => layers.applyMotionPresetToLayer('bounce-in', { strength: 3, cycles: 8 }),
  path: ({ canvas }) => canvas.editLayerPoints(),
  point({ canvas, store }, random) {
    store.setState({ selectedPointIndex: Math.floor(random() * 4) });
    canvas.deleteSelectedPoint();
  },
  draw({ canvas, store }, random) {
    const [x, y] = [anyPlace(random), anyPlace(random)];
    const penPoints = [0, 1, 2].map((k) => ({ x: x + k, y: k ? y : anyPlace(random) }));
    store.setState({ tool: 'pen', penPoints });
    canvas.finishPenPath(random() < 0.5);
  },
  enter: ({ document, state }, random) =>
    document.openComposition(random() < 0.5 ? null : (state.project.compositions?.at(-1)?.id ?? null)),
  undo: ({ document }) => document.undoEdit(),
  redo: ({ document }) => document.redoEdit(),
};

const anyLayer = ({ state }: Editor, random: () => number): string =>
  state.view.layers[Math.floor(random() * state.view.layers.length)]?.id ?? '';
const anyProperty = (random: () => number): AnimatableProperty =>
  animatableProperties[Math.floor(random() * animatableProperties.length)];
const anyValue = (random: () => number): number => (random() - 0.5) * 10 ** Math.floor(random() * 8);

/** As far out as a pointer reaches. */
const anyPlace = (random: () => number): number => (random() - 0.5) * 2 * (random() < 0.3 ? 49_990 : 500);

/** The same numbers from 0 to 1 for the same seed. */
function randomNumbers(seed: number): () => number {
  let state = seed;
  return () => {
    state = (state * 48_271) % 2_147_483_647;
    return state / 2_147_483_647;
  };
}
