/*
 * Renders one pack as a section, with its shapes as tiles and its presets as buttons. It keeps no
 * state: a click goes to the callbacks from the picker, and a shape becomes a layer on the way.
 * Shapes need no selected layer, while effects and motions need an unlocked one.
 */
import { PackageIcon } from '@phosphor-icons/react/dist/csr/Package';
import { findMotionPreset } from '#animation/document';
import { failureMessage, translate } from '#platform';
import { Button, ShapeGrid, ShapeTile } from '#platform/ui';
import type { AddonPack, AddonShape } from '../AddonPack';
import { addonShapeLayer } from '../addonShapeLayer';
import { builtInAddonPacks } from '../builtInAddonPacks';
import { PackedShape } from './PackedShape';
import type { PluginPickerProps } from './PluginPicker';
import styles from './PluginPicker.module.css';

/** One pack with its shapes and presets. */
export function InstalledPack({
  pack,
  project,
  layer,
  onShape,
  onEffects,
  onMotion,
  notify,
}: PluginPickerProps & { pack: AddonPack }) {
  const { metadata, shapes, effectPresets, motionPresets } = pack;
  // Compared by id, so that a copy of a built-in pack counts as built-in, too.
  const isBuiltIn = builtInAddonPacks.some((own) => own.metadata.id === metadata.id);
  // A user's own names stay as written, even if one happens to equal a key of the texts, such as
  // «Плюс».
  const shownName = ({ name }: { name: string }) => (isBuiltIn ? translate(name) : name);
  // Without a layer this is `undefined === false`, so that no selection disables the presets just
  // as a locked layer does.
  const isUsable = layer?.locked === false;

  function add(shape: AddonShape): void {
    try {
      // The name comes after the spread, so that the new layer is called what its tile says.
      onShape({ ...addonShapeLayer(shape, project), name: shownName(shape) });
    } catch (failure) {
      notify(failureMessage(failure));
    }
  }
  return (
    <section className={styles.pack} aria-label={metadata.name}>
      <header className={styles.heading}>
        <PackageIcon size={20} />
        <h3>{metadata.name}</h3>
        <small>{`${translate(metadata.author)} · ${metadata.version}`}</small>
      </header>
      {shapes.length > 0 && (
        <ShapeGrid label={translate('Фигуры')}>
          {shapes.map((shape) => (
            <ShapeTile
              key={shape.id}
              picture={<PackedShape shape={shape} />}
              aria-label={translate('Добавить из дополнения: {v0}', { v0: shownName(shape) })}
              onClick={() => add(shape)}
            >
              {shownName(shape)}
            </ShapeTile>
          ))}
        </ShapeGrid>
      )}
      {effectPresets.length + motionPresets.length > 0 && (
        <div className={styles.presets}>
          {effectPresets.map((preset) => (
            <Button key={preset.id} disabled={!isUsable} onClick={() => onEffects(preset.effects)}>
              {shownName(preset)}
            </Button>
          ))}
          {motionPresets.map((id) => (
            <Button key={id} disabled={!isUsable} onClick={() => onMotion(id)}>
              {translate(findMotionPreset(id)?.name)}
            </Button>
          ))}
        </div>
      )}
    </section>
  );
}
