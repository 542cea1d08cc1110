/*
 * Runs stored files through today's parsers and compares what comes out with the file itself or
 * with values written down here. How strict a comparison is depends on the parser: where ids and
 * dates are made anew, `contentOf` drops them on both sides, and elsewhere the JSON text has to
 * match to the character. Both `bytesOf` and `textOf` read from the `files` folder beside this
 * test, so the tests share nothing but those files and can run in any order.
 */
import { readFile } from 'node:fs/promises';
import { join } from 'node:path';
import { expect, test } from 'vitest';
import { type AnimationProject, inStrictForm, parseProjectFile } from '#animation/document';
import { checkTelegramSticker } from '#animation/formats';
import { applyChanges, invertChanges, normaliseCollaborationProject } from '#collaboration/document';
import { comparable, readDesign } from '#design/formats/testing';
import { parseUiKit } from '#design/host';
import { parseAddonPack } from '#extensions/addons';
import { buildAiContext } from '#extensions/assistant';
import { projectChecksum } from '../device/projectChecksum';
import { stateName } from '../device/stateName';

/*
 * The files lie as the studio of December 2026 wrote them, and are never changed: people have such ones. Whoever adds a field, a property or a
 * parameter sees here whether all of that still opens.
 */

const bytesOf = (name: string) => readFile(join(import.meta.dirname, 'files', name));
const textOf = async (name: string) => (await bytesOf(name)).toString();

/** Files get new ids and dates when they are read. */
const contentOf = (value: unknown) =>
  JSON.parse(JSON.stringify(value), (name, each) =>
    ['id', 'compositionId', 'createdAt', 'updatedAt'].includes(name) ? undefined : each,
  );

test('a project opens as it was, everywhere, and is still taken for the very same state', async () => {
  const text = await textOf('project.vux.json');
  const project: AnimationProject = JSON.parse(text);
  expect(contentOf(parseProjectFile(text))).toEqual(contentOf(project));
  const strict = inStrictForm(project);
  // `toBe` asks for the same object, not an equal one: a project already in strict form has to
  // come back uncopied.
  expect(strict).toBe(project);
  // Comparing text is stricter than `toEqual`: a default that is filled in, or a changed order of
  // keys, fails here too.
  expect(JSON.stringify(normaliseCollaborationProject(project))).toBe(text);
  // The name is `updatedAt`, a space and a hash of the project's JSON, so one added field changes
  // it. `keepUnsavedProject` stores such names, and a later studio has to arrive at the same ones.
  expect(stateName(strict)).toBe('2026-12-29T12:00:00.000Z 1rjqe226iypnu');
  expect(await projectChecksum(strict)).toBe('e75bfad979490000');
  // Rules out this one message; other errors may be in the list without failing the test.
  expect(checkTelegramSticker(project).errors.join()).not.toContain('invalid numeric values');
  const place = { compositionId: null, selectedLayerIds: [], attachments: [] };
  expect(buildAiContext(project, place).context.document.layers).toHaveLength(project.layers.length);
});

test('what waits to be sent to a shared project still fits it, and can be taken back', async () => {
  const { project, operation, edited } = JSON.parse(await textOf('sharedProject.json'));
  const changed = applyChanges(project, operation.changes);
  expect(changed).toEqual(edited);
  // `invertChanges` gets the changes and not the project, so they have to carry what is needed to
  // restore the former values.
  expect(applyChanges(changed, invertChanges(operation.changes))).toEqual(project);
});

test('an add-on and a kit open as they were', async () => {
  const addon = await textOf('addon.vuxplugin.json');
  expect(JSON.stringify(parseAddonPack(addon))).toBe(addon);
  const kit = await textOf('kit.vuxkit.json');
  expect(contentOf(parseUiKit(kit))).toEqual(contentOf(JSON.parse(kit)));
});

test('a design opens with all that the studio keeps of its layers', async () => {
  const { graph, warnings } = readDesign(await bytesOf('design.fig'));
  expect(warnings).toEqual([]);
  const layers = [...graph.getAllNodes()];
  const layerNamed = (name: string) => layers.find((layer) => layer.name === name);
  const expected: Record<string, object> = JSON.parse(await textOf('designFields.json'));
  // A layer that is missing is read as an empty object, so the check fails at a field instead of
  // throwing. The field's name stands on both sides to show in the failure which one differs.
  for (const [name, fields] of Object.entries(expected))
    for (const [field, value] of Object.entries(fields))
      expect([field, comparable(Reflect.get(layerNamed(name) ?? {}, field))]).toEqual([field, comparable(value)]);
  const bound = Object.entries(layerNamed('List')?.boundVariables ?? {});
  expect(bound.map(([field, id]) => [field, graph.variables.get(id)?.name])).toEqual([
    ['itemSpacing', 'Wide gap'],
    ['fills/1/color', 'Ink'],
  ]);
  // The instance is looked up by the component it was made from, and its children are then
  // compared in order.
  const button = layers.find(
    ({ type, componentId }) => type === 'INSTANCE' && componentId === layerNamed('Style=Plain')?.id,
  );
  expect(graph.getChildren(button?.id ?? '').map(({ name }) => name)).toEqual(['Label', 'Icon', 'Slot']);
});
