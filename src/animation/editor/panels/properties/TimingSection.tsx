/*
 * Shows the start and end of the selected layer in seconds and changes them as ordinary document
 * edits, each field on its own. A typed number first passes through `meantTime` with the frame
 * rate, is then checked against the layer's other end, and only then reaches the document. The
 * button below opens the sheet with further timing tools.
 */
import { ClockIcon } from '@phosphor-icons/react/dist/csr/Clock';
import { type AnimationProject, type Layer, meantTime, withMovedEnd } from '#animation/document';
import { LiveNumberField } from '#animation/timeline/ui';
import { translate } from '#platform';
import { Button } from '#platform/ui';
import { changeLayer } from '../../document/Edit';
import { selectedLayerOf } from '../../layers/selectedLayerOf';
import { withNewStart } from '../../layers/withNewStart';
import { useEditor } from '../../useEditor';
import styles from './Section.module.css';

/** When the layer shows. A time beyond the other end changes nothing. */
export function TimingSection() {
  const editor = useEditor();
  const { document } = editor;
  // Without a selected layer the defaults let the section still draw. A layer with a
  // `compositionId` is an instance, which changes only the button's text.
  const { id, inPoint, outPoint, isInstance, duration, fps } = useEditor((state) => {
    const { id = '', inPoint = 0, outPoint = 0, compositionId } = selectedLayerOf(state) ?? {};
    const { duration, fps } = state.view;
    return { id, inPoint, outPoint, isInstance: compositionId !== undefined, duration, fps };
  });
  // One step is one frame: 0.04 s at 25 fps.
  const step = 1 / fps;
  const edit = (change: (layer: Layer, view: AnimationProject) => Layer) =>
    document.edit({ label: 'Время слоя', change: changeLayer(id, change) });
  return (
    <section className={styles.section} data-section="timing">
      <h3 className={styles.heading}>{translate('Время слоя')}</h3>
      <div className={styles.pairs}>
        <LiveNumberField
          label={translate('Начало, с')}
          caption={translate('Начало, с')}
          value={inPoint}
          min={0}
          max={outPoint}
          step={step}
          onCommit={(typed) => {
            const time = meantTime(typed, fps);
            // The comparison is strict although the field's `max` is `outPoint` itself. For a
            // layer from 1 to 3 s, a start of 3 is dropped, since the layer would have no length,
            // while 2.5 goes through.
            if (time < outPoint) edit((layer, view) => withNewStart(layer, time, view));
          }}
        />
        <LiveNumberField
          label={translate('Конец, с')}
          caption={translate('Конец, с')}
          value={outPoint}
          min={inPoint}
          max={duration}
          step={step}
          onCommit={(typed) => {
            const time = meantTime(typed, fps);
            // The mirror of the check above: an end at or before `inPoint` is dropped.
            if (time > inPoint) edit((layer, view) => withMovedEnd(layer, time, view));
          }}
        />
      </div>
      <Button icon={<ClockIcon />} onClick={() => editor.screen.openSheet('layerTiming')}>
        {translate(isInstance ? 'Скорость и обрезка' : 'Обрезка по курсору')}
      </Button>
    </section>
  );
}
