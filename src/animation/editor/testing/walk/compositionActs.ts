/*
 * Lets a random walk move between compositions, and add, delete, insert, group and change them.
 * Null is the main composition throughout. The acts use the editor's current state, so each works
 * on whatever the earlier ones left open.
 */
import type { SourceTime } from '#animation/document';
import { applyCompositionSettings } from '../../compositions/applyCompositionSettings';
import { createAndOpenComposition } from '../../compositions/createAndOpenComposition';
import { deleteComposition } from '../../compositions/deleteComposition';
import { insertComposition } from '../../compositions/insertComposition';
import { changeLayer } from '../../document/Edit';
import type { Editor } from '../../Editor';
import { type Act, anyColor, anyLayer } from './Walker';

export const compositionActs: Record<string, Act> = {
  'enter a composition'(walker) {
    // With no instance in the view this leads to the main composition.
    const id = anyLayer(walker, ({ compositionId }) => compositionId !== undefined)?.compositionId;
    walker.editor.document.openComposition(id ?? null);
  },
  'go back': ({ editor, chance }) => editor.document.openComposition(chance.pick(editor.state.compositionPath)),
  'open from the list': ({ editor, chance }) => editor.document.openComposition(chance.pick(idsOf(editor)), true),
  'add a composition': ({ editor }) => createAndOpenComposition(editor, 'Сцена'),
  'delete a composition': ({ editor, chance }) => deleteComposition(editor, chance.pick(idsOf(editor)) ?? ''),
  'insert a composition'({ editor, chance }) {
    // The main composition may be drawn too, and then nothing is inserted.
    const id = chance.pick(idsOf(editor));
    if (id !== null) insertComposition(editor, id);
  },
  'change how an instance plays'(walker) {
    const { editor, chance } = walker;
    const layer = anyLayer(walker, ({ compositionId, locked }) => compositionId !== undefined && !locked);
    const sourceTime: SourceTime = {
      offset: chance.wild(-3600, 3600),
      rate: chance.pick([-4, -1, -0.25, 0, 0.5, 1, 2, 4]),
      repeat: chance.pick(['once', 'loop', 'ping-pong']),
    };
    if (layer)
      editor.document.edit({
        label: 'Изменение слоя',
        change: changeLayer(layer.id, (now) => ({ ...now, sourceTime })),
      });
  },
  'group layers'({ editor, chance }) {
    // Each layer is taken 3 times in 10. If none is, the grouping meets the selection that was
    // there before; otherwise the last one taken becomes the selected layer, so it is among the
    // selected ones.
    const ids = editor.state.view.layers.filter(() => chance.is(0.3)).map(({ id }) => id);
    if (ids.length) editor.store.setState({ selectedLayerIds: ids, selectedLayerId: ids[ids.length - 1] });
    editor.layers.groupSelectedLayers();
  },
  'change the composition’s settings'(walker) {
    const { editor, chance } = walker;
    const { view } = editor.state;
    // Current values are often kept, so that settings also change singly. Some durations don't
    // fall on a frame: 0.1 seconds at 24 frames a second is 2.4 frames.
    const settings = {
      title: chance.pick([view.title, 'Проба', 'x'.repeat(100)]),
      width: chance.is(0.7) ? view.width : chance.whole(16, 4096),
      height: chance.is(0.7) ? view.height : chance.whole(16, 4096),
      duration: chance.is(0.4) ? view.duration : chance.pick([0.1, 0.3, 1, 2.5, 3, 7.7, 60]),
      fps: chance.pick([view.fps, 24, 30, 60]),
      background: chance.is(0.3) ? 'transparent' : anyColor(walker),
    };
    // A shorter composition could leave the time past its end, which `checkEditor` refuses: at 2.5
    // seconds, a new duration of 1 moves the time to 1. Without an edit the time stays.
    if (editor.document.edit({ label: 'Изменение композиции', change: () => applyCompositionSettings(view, settings) }))
      editor.store.setState({ time: Math.min(editor.state.time, settings.duration) });
  },
};

/**
 * Null comes first and is there even without other compositions, so there is something to pick.
 */
const idsOf = ({ state }: Editor) => [null, ...(state.project.compositions ?? []).map(({ id }) => id)];
