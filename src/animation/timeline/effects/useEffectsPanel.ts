import { useStore } from 'zustand';
import { useShallow } from 'zustand/react/shallow';
import type { EffectsPanelInput, EffectsPanelModel } from './createEffectsPanel';
import type { EditedEffects } from './EditedEffects';

/** What the component shows of all that the panel's owner has. */
export function useEffectsPanel<Slice>(
  { shown, input }: EffectsPanelModel,
  selector: (input: EffectsPanelInput) => Slice,
): Slice {
  return useStore(
    shown,
    useShallow(() => selector(input())),
  );
}

/** The layer's effects, for a component that shows and edits them. */
export function useEditedEffects(panel: EffectsPanelModel): EditedEffects {
  useEffectsPanel(panel, ({ layer, readOnly, view: { fps, duration } }) => ({ layer, readOnly, fps, duration }));
  return panel.edited();
}
