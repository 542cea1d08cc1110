import { lostInJoin, type Statements } from '#basics';
import type { CollaborationDocument } from '../CollaborationDocument';
import { CollaborationConflict } from '../checks/refusals';
import type { KeyedLayer, KeyedTrack } from '../keyed/KeyedLayer';

type Versions = readonly [base: CollaborationDocument, own: CollaborationDocument, other: CollaborationDocument];

/** Refuses a document that lacks something of the two versions that it was joined of, or has it twice. It looks at nothing but the four. */
export function checkJoined(versions: Versions, joined: CollaborationDocument): void {
  const [base, own, other, result] = [...versions, joined].map((document) => statementsOf(document, versions));
  const lost = lostInJoin(base, [own, other], result);
  if (lost.length) throw new CollaborationConflict([], `The joined project lacks or repeats ${lost.join(', ')}`);
}

function statementsOf(
  { project, compositionOrder, compositions }: CollaborationDocument,
  versions: Versions,
): Statements {
  const statements = new Map<string, Readonly<Record<string, unknown>>>();
  /** What is said twice gets a name that no version has. */
  const say = (name: string, fields: object) =>
    statements.set(statements.has(name) ? `${name} again` : name, { ...fields });
  say('project', { ...project, compositionOrder });
  for (const [home, { layers, ...frame }] of Object.entries(compositions)) {
    say(`composition ${home}`, frame);
    for (const [id, layer] of Object.entries(layers)) {
      const holder = versions.find((version) => Object.hasOwn(version.compositions[home]?.layers ?? {}, id));
      const { tracks, effects, ...fields } = inOwnPlace(layer, holder?.compositions[home].layers[id] ?? layer);
      say(`layer ${id}`, { ...fields, home });
      const sayKeys = (name: string, track: KeyedTrack) => {
        for (const [key, value] of Object.entries(track)) say(`layer ${id} ${name} ${key}`, value);
      };
      for (const [property, track] of Object.entries(tracks)) sayKeys(property, track);
      for (const [effect, { tracks: effectTracks, params, ...settings }] of Object.entries(effects)) {
        say(`layer ${id} effect ${effect}`, { ...settings, ...params });
        for (const [name, track] of Object.entries(effectTracks)) sayKeys(`${effect} ${name}`, track);
      }
    }
  }
  return statements;
}

/** Places count from where the layer lay when it came into its composition, so that they say the same in a group as outside. */
function inOwnPlace(layer: KeyedLayer, start: KeyedLayer): KeyedLayer {
  const { x, y } = layer.tracks;
  return {
    ...layer,
    x: distance(layer.x, start.x),
    y: distance(layer.y, start.y),
    tracks: { ...layer.tracks, x: distances(x, start.x), y: distances(y, start.y) },
  };
}

function distances(track: KeyedTrack, start: number): KeyedTrack {
  return Object.fromEntries(
    Object.entries(track).map(([id, key]) => [id, { ...key, value: distance(key.value, start) }]),
  );
}

/** Without what arithmetic adds to it. */
const distance = (value: number, start: number) => Math.round((value - start) * 1000) / 1000;
