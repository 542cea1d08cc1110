/*
 * Shows a variant in an editor of its own inside a modal dialog. The editor puts its current
 * project into the `latest` ref; the save button and the page-leave guard read it from there, so
 * edits reach them without a render. Saving and closing go through `variantEditing`, which changes
 * the panel's store, and a failed save comes back as the `error` prop.
 */
import { type ComponentType, useEffect, useRef, useState } from 'react';
import type { AnimationProject } from '#animation/document';
import type { VariantEditorProps } from '#animation/editor/ui';
import { propertyLabel } from '#animation/timeline';
import { listen, translate } from '#platform';
import { Button, DialogActions, ErrorLine, ModalDialog } from '#platform/ui';
import type { VariantEditorState } from '../panel/ProjectPanelState';
import { usePanel } from '../panel/usePanel';
import { savedName } from '../saved/savedName';
import styles from './VariantEditorDialog.module.css';

interface VariantEditorDialogProps extends VariantEditorState {
  Editor: ComponentType<VariantEditorProps>;
}

/** Edits the layer of a variant, apart from the shared project. */
export function VariantEditorDialog({ variant, project, error, isSaving, Editor }: VariantEditorDialogProps) {
  const { variantEditing } = usePanel();
  // Starts as the opened project, so that saving works before the editor has written anything. A
  // later `project` prop doesn't reset it while the dialog stays mounted.
  const latest = useRef<AnimationProject | null>(project);
  const [isLeaving, setLeaving] = useState(false);
  const { property } = variant.scope;
  useEffect(
    () =>
      listen(window, {
        beforeunload(event) {
          // Unsaved work is recognised by `updatedAt` alone: the opened project compares equal and
          // the page closes freely, while an edit with another stamp makes the browser ask. The
          // ref is read when the event fires, so the effect needn't depend on edits.
          if (latest.current?.updatedAt !== project.updatedAt) event.preventDefault();
        },
      }),
    [project],
  );
  // Only opens the question, also when nothing was edited, and does nothing while a save is under
  // way.
  const leave = () => {
    if (!isSaving) setLeaving(true);
  };
  return (
    <ModalDialog title={savedName(variant)} className={styles.dialog} onClose={leave}>
      <div className={styles.heading}>
        <h3>{translate('Редактирование варианта')}</h3>
        <Button onClick={leave}>{translate('Отмена')}</Button>
        <Button kind="main" busy={isSaving} onClick={() => latest.current && variantEditing.save(latest.current)}>
          {translate('Сохранить вариант')}
        </Button>
      </div>
      <p className={styles.hint}>
        {property
          ? translate('Этот вариант сохраняет только свойство {property} и его ключи.', {
              property: propertyLabel(property),
            })
          : translate('Этот вариант сохраняет только выбранный слой. Настройки композиции останутся прежними.')}
      </p>
      {error && (
        <div className={styles.hint}>
          <ErrorLine text={translate(error)} />
        </div>
      )}
      <div className={styles.editor}>
        <Editor
          project={project}
          property={property}
          latest={latest}
          notify={variantEditing.showNotice}
          onClose={leave}
        />
      </div>
      {isLeaving && (
        <ModalDialog title={translate('Редактирование варианта')} onClose={() => setLeaving(false)}>
          <p>{translate('Закрыть вариант без сохранения новых изменений?')}</p>
          <DialogActions>
            <Button onClick={() => setLeaving(false)}>{translate('Отмена')}</Button>
            <Button kind="danger" onClick={variantEditing.close}>
              {translate('Закрыть вариант')}
            </Button>
          </DialogActions>
        </ModalDialog>
      )}
    </ModalDialog>
  );
}
