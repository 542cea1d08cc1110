/*
 * Shows the import dialog for one After Effects file and passes the user's choices to a store that
 * does the work. Opening the file fills the store with the inspection, the chosen composition and
 * its converted project, and the dialog draws itself from that state. Choosing another
 * composition, saving the report and importing all go back through the same work object. The
 * dialog keeps no state of its own beyond that object, so its buttons and messages follow from the
 * store's flags.
 */
import { DownloadSimpleIcon } from '@phosphor-icons/react/dist/csr/DownloadSimple';
import { useEffect, useState } from 'react';
import { useStore } from 'zustand';
import type { AnimationProject } from '#animation/document';
import { saveBlob, translate } from '#platform';
import { Button, DialogActions, ErrorLine, ModalDialog, SelectField, Spinner } from '#platform/ui';
import { createAepImportClient } from '../worker/createAepImportClient';
import styles from './AepImportSheet.module.css';
import { AepIssueList } from './AepIssueList';
import { ConvertedProject } from './ConvertedProject';
import { createAepImport, isError } from './createAepImport';

interface AepImportSheetProps {
  file: File;
  onClose(): void;
  /** Opens the converted project. */
  onImport(project: AnimationProject): Promise<void>;
}

/** Shows what of an After Effects file can come over, and makes a project of one composition. */
export function AepImportSheet({ file, onClose, onImport }: AepImportSheetProps) {
  // The initialiser runs once for a mounted sheet, so the store outlives re-renders. A bare call
  // here would make a new store, with nothing read, on each render.
  const [work] = useState(() => createAepImport({ startClient: createAepImportClient, saveBlob }));
  const { inspection, selectedId, project, issues, omitted, isReading, isImporting, failure } = useStore(work.store);
  // The function that open returns becomes the effect's cleanup: React calls it on unmount or when
  // the file changes, which closes the client before the next file is opened.
  useEffect(() => work.open(file), [work, file]);

  const isBusy = isReading || isImporting;
  // Reading has ended without a failure, yet the selected composition gave no project. A file
  // without compositions leaves selectedId null and gets a message of its own below.
  const cannotCome = !isReading && !failure && selectedId !== null && !project;
  // Number drops the zeros that toFixed leaves: 30 shows as 30 rather than 30.000, and 29.97003 as
  // 29.97.
  const compositions = inspection?.compositions.map(({ id, name, width, height, fps }) => ({
    id,
    name: `${name} · ${width} × ${height} · ${Number(fps.toFixed(3))} fps`,
  }));
  // A request to close is ignored while the project is being handed over, since closing would end
  // the work under it.
  return (
    <ModalDialog title={translate('Импорт After Effects')} onClose={() => !isImporting && onClose()}>
      <div className={styles.body} aria-busy={isBusy}>
        <p className={styles.file}>{`${file.name} · ${Math.ceil(file.size / 1024)} ${translate('КБ')}`}</p>
        <p className={styles.hint}>
          {translate('Файл обрабатывается на устройстве. Исходный .aep не изменяется.')}{' '}
          {translate(
            'Это перенос совместимых 2D-слоёв и ключей, а не полный движок After Effects. Неподдерживаемые элементы указаны в отчёте.',
          )}
        </p>
        {compositions && selectedId !== null && (
          <SelectField
            label={translate('Композиция')}
            options={compositions}
            value={selectedId}
            disabled={isImporting}
            onChange={work.select}
          />
        )}
        {isReading && (
          <p role="status" className={styles.status}>
            <Spinner />
            {translate('Чтение проекта After Effects…')}
          </p>
        )}
        {failure && (
          <div>
            <ErrorLine
              text={translate('Не удалось подготовить импорт. Скачайте отчёт с техническими подробностями.')}
            />
            <code>AE_IMPORT_ERROR</code>
          </div>
        )}
        {project && <ConvertedProject project={project} />}
        {cannotCome && (
          <ErrorLine text={translate('Эту композицию пока нельзя перенести без потерь. Проект не будет создан.')} />
        )}
        {inspection?.compositions.length === 0 && <p>{translate('В файле не найдены композиции для переноса.')}</p>}
        <AepIssueList issues={issues} omitted={omitted} />
      </div>
      <DialogActions>
        <Button icon={<DownloadSimpleIcon />} disabled={isBusy} onClick={work.saveReport}>
          {translate('Скачать отчёт')}
        </Button>
        <Button
          kind="main"
          busy={isImporting}
          disabled={!project || isReading || issues.some(isError)}
          onClick={() => work.importProject(onImport)}
        >
          {translate(isImporting ? 'Сохранение…' : 'Создать проект из AEP')}
        </Button>
      </DialogActions>
    </ModalDialog>
  );
}
