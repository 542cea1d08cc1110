import { type AnimationProject, inStrictForm, type Layer } from '#animation/document';
import { sameJson } from '#basics';
import { checkAgeAllowed } from '../age/AgePolicy';
import type { RequestAge } from '../age/useAgeConsent';
import type { PluginManifest } from '../PluginManifest';
import { verifyProvenance } from '../provenance/verifyProvenance';
import { runPluginCommand } from '../sandbox/runPluginCommand';

/** What the editor shows. */
export interface EditedComposition {
  /** The edited composition in the shape of a project. */
  project: AnimationProject;
  /** All of the project. */
  sourceProject: AnimationProject;
  /** Null for the main composition. */
  activeCompositionId: string | null;
  selectedLayerId: string | null;
  /** Seconds. */
  time: number;
  /** Others work on it, too: what they do while a command runs stays. */
  isShared?: boolean;
}

interface Surroundings {
  /** The editor as it is now. */
  current(): EditedComposition;
  signal: AbortSignal;
  requestAge: RequestAge;
  notify(text: string): void;
  /** Makes these the layers of the composition as it was when the command got it, or answers false. */
  apply(layers: readonly Layer[], edited: EditedComposition): boolean;
}

/** Runs a command for the edited composition, if this user may use the plugin. The result is true when it came to its end. */
export async function runOnComposition(
  plugin: PluginManifest,
  commandId: string,
  { current, signal, requestAge, notify, apply }: Surroundings,
): Promise<boolean> {
  const { project: pressed, activeCompositionId: compositionId } = current();
  function checkUnchanged(): void {
    const now = current();
    // A shared project comes as a new record with every answer of its server.
    if (now.activeCompositionId !== compositionId || !(now.isShared || sameJson(now.project, pressed)))
      throw new Error('Композиция изменилась во время выполнения. Запустите команду ещё раз.');
  }
  const policy = await verifyProvenance(plugin);
  if (signal.aborted) return false;
  const age = await requestAge(policy);
  if (age === undefined || signal.aborted) return false;
  checkAgeAllowed(age, policy);
  checkUnchanged();
  const edited = current();
  const { project: view, sourceProject: project, selectedLayerId, time } = edited;
  const seen = inStrictForm(view);
  const run = { view: seen, project: inStrictForm(project), compositionId, selectedLayerId, time, signal, notify };
  const left = await runPluginCommand(plugin, commandId, run);
  checkUnchanged();
  const layers = left.map((layer) => {
    const place = seen.layers.findIndex(({ id }) => id === layer.id);
    return place < 0 ? layer : withChanges(view.layers[place], seen.layers[place], layer);
  });
  return sameJson(layers, view.layers) || apply(layers, edited);
}

/** What the plugin did to a layer, done to the real one: that may hold more than plugins get to see. */
function withChanges(layer: Layer, seen: Layer, left: Layer): Layer {
  const changes = Object.entries(left).filter(([field, value]) => Reflect.get(seen, field) !== value);
  // A colour takes the gradient away.
  const removed = Object.keys(seen).filter((field) => !Object.hasOwn(left, field));
  if (!changes.length && !removed.length) return layer;
  const changed = { ...layer, ...Object.fromEntries(changes) };
  for (const field of removed) Reflect.deleteProperty(changed, field);
  return changed;
}
