/*
 * Runs the downloadable guides and samples through the real parsers and the plugin runner, so that
 * they can't drift from the code unnoticed. Each test fetches its files from /downloads/, and the
 * plugin tests execute commands on one shared scene through run. Snippets and lists are cut out of
 * the guides by regular expressions, so the wording and fences around them count as well.
 */
import { expect, test } from 'vitest';
import { createLayer, createProject, findMotionPreset, shapeGenerators } from '#animation/document';
import { parseAddonPack } from '#extensions/addons';
import { parsePluginManifest, runPluginCommand } from '#extensions/plugins';

const empty = createProject('Сцена');
/**
 * Both layers are created alike at x 10, y 20 and differ by id; run selects only "star", which
 * leaves "box" to show what a command didn't touch.
 */
const scene = {
  ...empty,
  layers: ['star', 'box'].map((id) => createLayer('star', empty, { id, x: 10, y: 20 })),
};

async function download(name: string): Promise<string> {
  const answer = await fetch(`/downloads/${name}`);
  expect(answer.ok).toBe(true);
  return answer.text();
}

function run(file: string, commandId: string, said: string[] = []) {
  const signal = new AbortController().signal;
  const surroundings = { view: scene, selectedLayerId: 'star', time: 0, signal, project: scene };
  return runPluginCommand(parsePluginManifest(file), commandId, {
    ...surroundings,
    notify: (text) => void said.push(text),
  });
}

test('the plugin guide’s first example is a plugin that works, in both languages', async () => {
  const examples = [
    ...(await download('Frestovane-Editor-Plugin-Guide.md')).matchAll(/```js\n(const code = .*?)```/gs),
  ];
  expect(examples).toHaveLength(2);
  for (const [, snippet] of examples) {
    // The snippet passes its result to a function named copy, which is supplied here as a
    // parameter and keeps the text as the plugin file.
    let file = '';
    // What the console of a browser offers.
    new Function('copy', snippet)((text: string) => {
      file = text;
    });
    const said: string[] = [];
    // The selected layer lands in the middle of the project, while the other keeps its x of 10.
    expect(await run(file, 'centre', said)).toMatchObject([{ x: empty.width / 2, y: empty.height / 2 }, { x: 10 }]);
    expect(said).toHaveLength(1);
  }
});

test('a new layer as the plugin guide describes it is complete', async () => {
  const guide = await download('Frestovane-Editor-Plugin-Guide.md');
  // The first snippet must open with "const { duration" and a later one with "const points"; both
  // end up in one command below, so they share a scope.
  const [, circle, wave] = /```js\n(const \{ duration.*?)```.*?```js\n(const points.*?)```/s.exec(guide) ?? [];
  const plugin = JSON.parse(await download('Grid.vuxextension.json'));
  const code = `vux.onCommand(async () => { ${circle} ${wave} await vux.createLayers([circle, wave]); });`;
  const layers = await run(JSON.stringify({ ...plugin, code }), 'three');
  // Two new layers join the scene's two, and the next check expects the new ones at the front.
  expect(layers).toHaveLength(4);
  expect(layers.slice(0, 2)).toMatchObject([{ outPoint: empty.duration }, { outPoint: empty.duration }]);
});

test('the sample plugins do what they say', async () => {
  const grid = await download('Grid.vuxextension.json');
  // The scene's 2 layers remain, and "three" adds 3 × 3 = 9 where "five" adds 5 × 5 = 25.
  expect(await run(grid, 'three')).toHaveLength(2 + 9);
  expect(await run(grid, 'five')).toHaveLength(2 + 25);
  const [{ tracks }] = await run(await download('Wobble.vuxextension.json'), 'wobble');
  expect(tracks.rotation).toHaveLength(9);
});

test('the first pack can be read, and the guide to packs names only what exists', async () => {
  expect(parseAddonPack(await download('starter.vuxplugin.json')).shapes).toHaveLength(2);
  const guide = await download('Frestovane-Plugin-Guide.md');
  const named = (heading: string) => {
    // A guide line "**Motion presets:** a, b and others." gives the list "a, b", without the
    // closing words or the full stop.
    const [, list = ''] = new RegExp(`\\*\\*${heading}:\\*\\* (.*?)(?: and others)?\\.\n`).exec(guide) ?? [];
    return list.split(', ');
  };
  const shapes = new Set(shapeGenerators.map(({ id }) => id));
  expect(named('The studio’s shapes').filter((id) => !shapes.has(id))).toEqual([]);
  expect(named('Motion presets').filter((id) => !findMotionPreset(id))).toEqual([]);
});
