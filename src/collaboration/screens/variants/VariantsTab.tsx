/*
 * Lists the variants of the shared project, with the form for a new one above them unless the
 * member is a viewer.
 */
import { useState } from 'react';
import { translate } from '#platform';
import { usePanel } from '../panel/usePanel';
import { VariantEntry } from './VariantEntry';
import { VariantForm } from './VariantForm';
import styles from './VariantsTab.module.css';

/** Other versions of a layer, kept beside the current one. */
export function VariantsTab() {
  const { variants, canEdit } = usePanel(({ variants, snapshot }) => ({
    variants,
    canEdit: snapshot.room.role !== 'viewer',
  }));
  // Holds one id at a time: previewing B after A unlocks applying B and locks A again. It is lost
  // when the tab unmounts, whatever `variantActions` still remembers of the preview.
  const [previewedId, setPreviewedId] = useState('');
  return (
    <>
      <p className={styles.hint}>
        {translate('Сохраните альтернативу слоя или свойства. Предпросмотр не изменяет общий проект.')}
      </p>
      {canEdit && <VariantForm />}
      {!variants.length && <p className={styles.hint}>{translate('Альтернативных вариантов пока нет.')}</p>}
      {variants.map((variant) => (
        <VariantEntry
          key={variant.id}
          variant={variant}
          isPreviewed={variant.id === previewedId}
          onPreview={() => setPreviewedId(variant.id)}
        />
      ))}
    </>
  );
}
