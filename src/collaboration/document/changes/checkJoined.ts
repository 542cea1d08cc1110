import { lostInJoin, type Statements } from '#basics';
import type { CollaborationDocument } from '../CollaborationDocument';
import { CollaborationConflict } from '../checks/refusals';
import type { KeyedLayer, KeyedTrack } from '../keyed/KeyedLayer';
import { mapPlaces } from './inSameHome';
import { shiftBetween } from './shiftBetween';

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
      const { tracks, effects, ...fields } = inFirstPlace(layer, home, versions);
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

/** Places say the same in a group as outside: they count as where the layer lay at first. */
function inFirstPlace(layer: KeyedLayer, home: string, versions: Versions): KeyedLayer {
  const homeIn = (document: CollaborationDocument) =>
    [home, ...Object.keys(document.compositions)].find((each) =>
      Object.hasOwn(document.compositions[each]?.layers ?? {}, layer.id),
    );
  const [base] = versions;
  const first = homeIn(base);
  const holder = versions.find((version) => homeIn(version) === home);
  if (first === undefined || !holder) return layer;
  const shift = shiftBetween([base, first], [holder, home]);
  // Without what arithmetic adds to it.
  return mapPlaces(layer, (value, axis) => Math.round((value - shift[axis]) * 1000) / 1000);
}
