import { ShareNetworkIcon } from '@phosphor-icons/react/dist/csr/ShareNetwork';
import { useEffect, useState } from 'react';
import { useStore } from 'zustand';
import type { AnimationProject } from '#animation/document';
import { ProjectPreview } from '#animation/document/ui';
import { numberText, saveBlob, translate } from '#platform';
import { Button, CheckBox, DialogActions, ErrorLine, ModalDialog, ProgressBar, useReducedMotion } from '#platform/ui';
import { checkFormat, checkingText } from './checks/checkFormat';
import { createExporter, type ExporterServices } from './createExporter';
import styles from './ExportDialog.module.css';
import { exportFormats } from './exportFormats';
import { FormatList } from './FormatList';
import { FormatNotes } from './FormatNotes';

interface ExportDialogProps {
  /** The edited composition as a project. */
  project: AnimationProject;
  /** The whole project, for a project file; `project` when absent. */
  sourceProject?: AnimationProject;
  /** The frame that pictures show, in seconds. */
  time: number;
  onClose(): void;
  onPublish?(): void;
  notify(text: string): void;
}

/** Saves the project in the format that people choose. */
export function ExportDialog(props: ExportDialogProps) {
  const { project, sourceProject = project, time, onClose, onPublish, notify } = props;
  const [exporter] = useState(() => createExporter({ checkFormat, makeExportFile, saveBlob, notify }));
  const { format, optimize, check, checkProgress, progress, warning, error, isDone } = useStore(exporter.store);
  const isBusy = progress !== null;
  const isStill = useReducedMotion();
  const { isVector, sizeOf } = exportFormats[format];
  const { width, height } = sizeOf?.(project) ?? project;
  const leave = isBusy ? exporter.cancel : onClose;

  useEffect(() => exporter.show({ project, sourceProject, time }), [exporter, project, sourceProject, time]);
  useEffect(() => exporter.close, [exporter]);

  return (
    <ModalDialog wide title={translate('Экспорт анимации')} onClose={leave} isWorking={isBusy}>
      {onPublish && (
        <Button icon={<ShareNetworkIcon />} disabled={isBusy} onClick={onPublish}>
          {translate('Опубликовать шаблон')}
        </Button>
      )}
      <div className={styles.body}>
        <div className={styles.preview} style={{ ['--ratio' as string]: project.width / project.height }}>
          <ProjectPreview project={project} animate={!isBusy && !isStill} />
        </div>
        <p className={styles.frame}>
          <span>{`${width} × ${height}`}</span> <span>{project.fps} fps</span>{' '}
          <span>
            {numberText(project.duration)} {translate('сек')}
          </span>
        </p>
        {isVector && (
          <CheckBox className={styles.optimize} checked={optimize} disabled={isBusy} onChange={exporter.setOptimize}>
            {translate('Оптимизировать векторные данные')}
          </CheckBox>
        )}
        <div className={styles.notes}>
          <FormatNotes
            check={check}
            checkProgress={checkProgress}
            checkingText={checkingText(project, format, checkProgress)}
          />
        </div>
        <FormatList className={styles.formats} chosen={format} disabled={isBusy} onChoose={exporter.choose} />
      </div>
      <DialogActions>
        {(isBusy || error) && (
          <div className={styles.outcome}>
            {isBusy && (
              <ProgressBar
                text={translate(progress || isVector ? 'Создаём файл…' : 'Подготавливаем кадры…')}
                share={progress}
              />
            )}
            {isBusy && (
              <p role="status" className={styles.warning}>
                {warning && translate(warning.text, warning.values)}
              </p>
            )}
            {error && (
              <ErrorLine
                text={error
                  .split('\n')
                  .map((line) => translate(line))
                  .join(' ')}
              />
            )}
          </div>
        )}
        <Button className={styles.answer} onClick={leave}>
          {translate(isBusy ? 'Отменить экспорт' : 'Закрыть')}
        </Button>
        <Button
          className={styles.answer}
          kind="main"
          busy={isBusy}
          disabled={!check?.canExport}
          // A small file is done before the second click of a double one.
          onClick={({ detail }) => detail < 2 && exporter.run()}
        >
          {translate(isBusy ? 'Создаём файл…' : isDone ? 'Экспортировать ещё раз' : 'Экспортировать')}
        </Button>
      </DialogActions>
    </ModalDialog>
  );
}

const makeExportFile: ExporterServices['makeExportFile'] = (format, job) => exportFormats[format].make(job);
