import { translate } from '#platform';
import { PropertySelect } from '../fields/PropertySelect';
import type { InspectedLayers } from '../InspectedLayers';

/** In which mode variables show in the layers and all that they hold, such as a dark screen beside a light one. */
export function ModeFields({ layers: { editor, shared, editEach } }: { layers: InspectedLayers }) {
  return editor
    .getCollections()
    .filter(({ modes }) => modes.length > 1)
    .map(({ id, name, modes }) => (
      <PropertySelect
        key={id}
        label={name}
        options={[{ id: '', name: translate('Авто') }, ...modes.map((mode) => ({ id: mode.modeId, name: mode.name }))]}
        value={shared(({ variableModes }) => variableModes[id] ?? '')}
        onChange={
          editEach(({ variableModes: { [id]: _before, ...others } }, modeId: string) => ({
            variableModes: modeId ? { ...others, [id]: modeId } : others,
          })).set
        }
      />
    ));
}
