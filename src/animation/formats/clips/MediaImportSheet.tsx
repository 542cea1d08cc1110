/*
 * Shows the dialog that imports a clip and runs one import at a time. A row hands its chosen files
 * to `read`, which passes them to `importClip` with the rate from the field, shows the progress
 * and gives the finished view to `onApply`. Closing the sheet aborts the reading through the
 * controller in `running`, after which neither a result nor an error is reported.
 */
import { FilmStripIcon } from '@phosphor-icons/react/dist/csr/FilmStrip';
import { ImagesIcon } from '@phosphor-icons/react/dist/csr/Images';
import { type ChangeEvent, type ReactNode, useEffect, useRef, useState } from 'react';
import type { AnimationProject } from '#animation/document';
import { failureMessage, translate } from '#platform';
import {
  Button,
  DialogActions,
  DialogRows,
  ErrorLine,
  ListRow,
  ModalDialog,
  ProgressBar,
  TextField,
} from '#platform/ui';
import { importClip } from './importClip';
import styles from './MediaImportSheet.module.css';

interface MediaImportSheetProps {
  /** The edited composition as a project. */
  project: AnimationProject;
  /** The whole project. */
  root: AnimationProject;
  /** Where the clip begins, in seconds. */
  time: number;
  /** Takes the composition with the clip on top; what it throws is shown here. */
  onApply(view: AnimationProject): void;
  onClose(): void;
}

/** Brings a short video, or frames from another program, into the composition. */
export function MediaImportSheet({ project, root, time, onApply, onClose }: MediaImportSheetProps) {
  // An emptied field gives 0, which is shown as empty again; `importClip` refuses it, as it takes
  // whole rates from 1 to 60.
  const [fps, setFps] = useState(24);
  /** How much is read; null while nothing is. */
  const [progress, setProgress] = useState<{ done: number; count: number } | null>(null);
  // Kept untranslated; it is translated when shown. Empty means no error.
  const [error, setError] = useState('');
  // The import under way. A ref changes at once, whereas state would still look idle to a second
  // call before the next render.
  const running = useRef<AbortController>(null);
  // Unmounting stops the import, however the sheet was closed.
  useEffect(() => () => running.current?.abort(), []);

  async function read(files: readonly File[]): Promise<void> {
    // A second import would overwrite the controller of the first, which could then no longer be
    // aborted.
    if (!files.length || running.current) return;
    const reading = new AbortController();
    const { signal } = reading;
    running.current = reading;
    setError('');
    // A count of 0 means that the number of frames isn't known yet: the bar shows a text instead
    // of "0 / 0", and its share stays 0 rather than becoming 0 / 0.
    setProgress({ done: 0, count: 0 });
    try {
      const onProgress = (done: number, count: number) => setProgress({ done, count });
      const view = await importClip(files, { view: project, project: root, time, fps, signal, onProgress });
      // The import may finish just as the sheet goes away, and then its view must not be applied.
      // `onApply` is called inside the `try`, so that what it throws reaches the error line.
      if (!signal.aborted) onApply(view);
    } catch (failure) {
      // An abort rejects the import as well, but it is no error to show.
      if (!signal.aborted) setError(failureMessage(failure));
    } finally {
      // Needed after success, failure and abort alike: while a controller is left here, each
      // further choice is ignored.
      running.current = null;
      setProgress(null);
    }
  }

  // Locks the rate and the rows and tells the dialog that work goes on; the cancel button stays
  // usable.
  const isReading = progress !== null;
  return (
    <ModalDialog title={translate('Импорт клипа')} onClose={onClose} isWorking={isReading}>
      <p className={styles.hint}>
        {translate(
          'Выберите готовый рендер из After Effects, CapCut или Alight Motion. Эффекты внутри кадров нельзя редактировать.',
        )}
      </p>
      <TextField
        label={translate('Кадров в секунду')}
        type="number"
        min={1}
        max={60}
        value={fps || ''}
        disabled={isReading}
        onChange={({ target }) => setFps(Number(target.value))}
      />
      <DialogRows>
        {sources.map(({ name, note, icon, accept, isSingle }) => (
          <FileRow
            key={name}
            note={note}
            icon={icon}
            accept={accept}
            isSingle={isSingle}
            disabled={isReading}
            onChoose={read}
          >
            {translate(name)}
          </FileRow>
        ))}
      </DialogRows>
      <p className={styles.hint}>
        {translate(
          'До 120 кадров и 8 МБ на проект. Клип начинается у курсора. Кадры за концом проекта останутся внутри группы.',
        )}
      </p>
      {progress && (
        <ProgressBar
          text={progress.count ? `${progress.done} / ${progress.count}` : translate('Читаем кадры…')}
          share={progress.count && progress.done / progress.count}
        />
      )}
      {error && <ErrorLine text={translate(error)} />}
      <DialogActions>
        <Button onClick={onClose}>{translate('Отмена')}</Button>
      </DialogActions>
    </ModalDialog>
  );
}

interface FileRowProps {
  children: ReactNode;
  note: string;
  icon: ReactNode;
  accept: string;
  isSingle: boolean;
  disabled: boolean;
  onChoose(files: readonly File[]): void;
}

/** A row that opens the device's own dialog for files. */
function FileRow({ children, note, icon, accept, isSingle, disabled, onChoose }: FileRowProps) {
  // The hidden input does the choosing; the visible row only clicks it.
  const input = useRef<HTMLInputElement>(null);

  function choose({ target }: ChangeEvent<HTMLInputElement>): void {
    // Copied into an array first, because clearing the input's value also empties its own list of
    // files.
    const files = [...(target.files ?? [])];
    // The same file may be chosen again.
    target.value = '';
    onChoose(files);
  }

  return (
    <>
      <ListRow icon={icon} note={translate(note)} disabled={disabled} onClick={() => input.current?.click()}>
        {children}
      </ListRow>
      <input ref={input} type="file" hidden multiple={!isSingle} accept={accept} onChange={choose} />
    </>
  );
}

/**
 * `accept` only filters the device's dialog. What a file really is gets decided by `importClip`,
 * which also takes a single picture as a sequence of one frame.
 */
const sources = [
  {
    name: 'Короткое видео',
    note: 'MP4, MOV, WebM · до 640 px · без звука и прозрачности',
    icon: <FilmStripIcon />,
    accept: '.mp4,.webm,.mov,video/mp4,video/quicktime,video/webm',
    isSingle: true,
  },
  {
    name: 'Последовательность кадров',
    note: 'PNG, JPEG, WebP · до 2048 px · по номерам файлов',
    icon: <ImagesIcon />,
    accept: 'image/png,image/jpeg,image/webp',
    isSingle: false,
  },
];
