/*
 * Chooses what stands below the tracks: the list of effects while no parameter is picked,
 * otherwise an editor with three views. The views switch by calling `onView`, which sets the
 * editor's own state.
 */
import { useState } from 'react';
import type { Layer } from '#animation/document';
import { EffectGraph } from './EffectGraph';
import { EffectKeyEditor } from './EffectKeyEditor';
import { EffectList } from './EffectList';
import { EffectParameters } from './EffectParameters';
import { useKeysOfEffect } from './useKeysOfEffect';
import { usePickedParameter } from './usePickedParameter';

/** What stands under the tracks while effects are edited: all effects of the layer, or one of them. */
export function EffectsWorkspace({ layer }: { layer: Layer }) {
  const picked = usePickedParameter();
  // The key mounts a new editor for another effect, which therefore starts with its parameters.
  return picked ? <EffectEditor key={picked.effect.id} /> : <EffectList layer={layer} />;
}

export type EffectView = 'parameters' | 'key' | 'graph';

function EffectEditor() {
  const picked = usePickedParameter();
  const [view, setView] = useState<EffectView>('parameters');
  useKeysOfEffect();
  if (!picked) return null;
  const part = { picked, onView: setView };
  // Touching a colour leaves no graph to draw, so this falls through to the parameters.
  if (view === 'graph' && picked.parameter.kind === 'number')
    return <EffectGraph key={picked.parameter.key} {...part} parameter={picked.parameter} />;
  return view === 'key' ? <EffectKeyEditor {...part} /> : <EffectParameters {...part} />;
}
