/*
 * Picks the fields for the selected layer's look by what the layer holds. Artwork is tested first,
 * then a nested composition, then an image, and the first match wins; what is left is treated as a
 * drawn shape. The fields find the selected layer themselves, so little more than captions and
 * limits is passed down to them.
 */
import { translate } from '#platform';
import { Button } from '#platform/ui';
import { selectedLayerOf } from '../../layers/selectedLayerOf';
import { useEditor } from '../../useEditor';
import { ClipSwitch } from './ClipSwitch';
import { FillFields } from './FillFields';
import { PropertyField } from './PropertyField';
import styles from './Section.module.css';
import { SidesSlider } from './SidesSlider';
import { StrokeFields } from './StrokeFields';
import { usePose } from './usePose';

/** How the layer looks; what there is to set depends on what it shows. */
export function AppearanceSection() {
  const { document } = useEditor();
  const layer = useEditor((state) => {
    // With nothing selected, the empty object leaves every field undefined, and control falls
    // through to the last return. The artwork and the image are reduced to whether they are there,
    // as nothing below needs their contents.
    const { kind, compositionId, svg, image, clipToRoundedBounds } = selectedLayerOf(state) ?? {};
    return { kind, compositionId, clipToRoundedBounds, isArtwork: svg !== undefined, isImage: image !== undefined };
  });
  const { kind, compositionId } = layer;
  if (layer.isArtwork)
    return (
      <section className={styles.section} data-section="fill">
        <h3 className={styles.heading}>{translate('SVG · сохранённый вид')}</h3>
        <p className={styles.note}>
          {translate(
            'Градиенты, маски и оформление сохранены внутри векторного слоя. Можно анимировать весь слой; внутренние точки здесь не редактируются.',
          )}
        </p>
        <CornerField isBox />
        <ClipSwitch label="Обрезать вместо растягивания" />
      </section>
    );
  // The radius appears only while clipping is on, unlike for artwork and images, where it is
  // always offered.
  if (compositionId)
    return (
      <section className={styles.section} data-section="fill">
        <h3 className={styles.heading}>{translate('Композиция')}</h3>
        <Button onClick={() => document.openComposition(compositionId)}>
          {translate('Открыть вложенную композицию')}
        </Button>
        <ClipSwitch label="Обрезать по скруглённой рамке" />
        {layer.clipToRoundedBounds && <CornerField isBox />}
      </section>
    );
  if (layer.isImage)
    return (
      <section className={styles.section} data-section="fill image">
        <h3 className={styles.heading}>{translate('Изображение')}</h3>
        <CornerField isBox />
        <StrokeFields />
        <ClipSwitch label="Обрезать вместо растягивания" />
      </section>
    );
  // An ellipse gets no radius field. A rectangle's radius is limited by its size, while other
  // kinds take the fixed limit. Only stars and polygons have a number of sides to set.
  return (
    <section className={styles.section} data-section="fill">
      <h3 className={styles.heading}>{translate('Заливка и обводка')}</h3>
      <FillFields />
      <StrokeFields />
      {kind !== 'ellipse' && <CornerField isBox={kind === 'rectangle'} />}
      {(kind === 'star' || kind === 'polygon') && <SidesSlider />}
    </section>
  );
}

/** The radius of the corners; those of a box can't be rounder than half its shorter side. */
function CornerField({ isBox }: { isBox: boolean }) {
  // Follows the layer's pose, so the limit moves with the size: a box of 300 × 120 gives 120 here
  // and a largest radius of 60. Without a pose the limit for a box is 0.
  const shorter = usePose(({ width, height }) => Math.min(width, height)) ?? 0;
  return <PropertyField property="cornerRadius" caption="Скругление" min={0} max={isBox ? shorter / 2 : 16_384} />;
}
