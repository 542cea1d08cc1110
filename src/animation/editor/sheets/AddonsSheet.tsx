/*
 * Shows the picker for installed packs in a dialog and hands what is picked to the editor's
 * layers. The picker comes from `useScreens`, and the sheet draws nothing until it is there. It
 * gets the edited view and the selected layer from the state, so it follows changes of both.
 */
import { PuzzlePieceIcon } from '@phosphor-icons/react/dist/csr/PuzzlePiece';
import { translate } from '#platform';
import { Button, ModalDialog } from '#platform/ui';
import { selectedLayerOf } from '../layers/selectedLayerOf';
import { useEditor } from '../useEditor';
import { useScreens } from './useScreens';

/** Shapes, effects and motions from the installed packs. */
export function AddonsSheet() {
  const { layers, screen } = useEditor();
  const { view, layer } = useEditor((state) => ({ view: state.view, layer: selectedLayerOf(state) }));
  const addons = useScreens('addons');
  // The hooks all stand above this return, since React needs them in the same order at each
  // drawing.
  if (!addons) return null;
  return (
    <ModalDialog title={translate('Дополнения')} onClose={screen.closeSheet}>
      <addons.PluginPicker
        project={view}
        layer={layer}
        onShape={layers.addReadyLayer}
        onEffects={layers.addReadyEffects}
        onMotion={(presetId) => {
          // The sheet closes before the motion is applied, with a fixed strength of 1 and one
          // cycle.
          screen.closeSheet();
          layers.applyMotionPresetToLayer(presetId, { strength: 1, cycles: 1 });
        }}
        notify={screen.notify}
      />
      <Button kind="quiet" icon={<PuzzlePieceIcon />} onClick={() => screen.openSheet('plugins')}>
        {translate('Плагины редактора')}
      </Button>
    </ModalDialog>
  );
}
