import type { Editor } from '#design/editor';
import type { NodeChanges } from '#design/scene';
import type { DesignShell } from '../shell/createDesignShell';
import type { ValueEdit } from './fields/ValueEdit';
import { takeBackStep } from './takeBackStep';

/** New values of layers, by their ids. */
export type LayerChanges = Iterable<readonly [id: string, changes: NodeChanges]>;

/** Makes an edit of whatever a value changes in layers; `begin` is asked for it anew by every step. */
export type LayerEdits = <Value>(label: string, begin: () => (value: Value) => LayerChanges) => ValueEdit<Value>;

/** Writes what the controls of the panel say. Each edit is one step, however long a hand was on it. */
export function createLayerEdits({ act }: Pick<DesignShell, 'act'>): LayerEdits {
  let open: { label: string; preview: ReturnType<Editor['beginNodePreview']>; changes: LayerChanges } | undefined;

  const write = (label: string, changes: () => LayerChanges, key?: string) =>
    act((editor) =>
      editor.recordStep(
        label,
        () => {
          const all = [...changes()];
          const resized = all.flatMap(([id, fields]) => ('width' in fields || 'height' in fields ? [id] : []));
          editor.resizeWithSections(editor.graph.getNodes(resized), () => {
            for (const [id, fields] of all) editor.updateNodeWithUndo(id, fields);
          });
        },
        key,
      ),
    );

  function finish(): void {
    const ended = open;
    open = undefined;
    if (!ended) return;
    // Whoever selects something else while a colour is picked, which closes the preview, keeps the colour.
    ended.preview.cancel();
    write(ended.label, () => ended.changes);
  }

  return (label, begin) => {
    let changesFor: ReturnType<typeof begin> | undefined;
    return {
      set(value, key) {
        finish();
        write(label, () => begin()(value), key);
      },
      takeBack: (key) => act((editor) => takeBackStep(editor, key)),
      show(value) {
        act((editor) => {
          if (!open) {
            open = { label, preview: editor.beginNodePreview(label), changes: [] };
            changesFor = undefined;
          }
          changesFor ??= begin();
          open.changes = [...changesFor(value)];
          for (const [id, fields] of open.changes) open.preview.update(id, fields);
        });
      },
      finish,
      cancel() {
        open?.preview.cancel();
        open = undefined;
      },
    };
  };
}
