/*
 * Draws the bar of a design: the way back, the title, the save status and the actions on the
 * design as a whole. Title and status are read from the shell's store, while the parent works out
 * whether the design is idle or empty. Presses go to the shell, except choosing files, which goes
 * back to the parent. The import and export menu and the phone menu are given the same file props,
 * so both offer files on the same terms.
 */
import { ArrowsDownUpIcon } from '@phosphor-icons/react/dist/csr/ArrowsDownUp';
import { CaretDownIcon } from '@phosphor-icons/react/dist/csr/CaretDown';
import { CommandIcon } from '@phosphor-icons/react/dist/csr/Command';
import { FilmStripIcon } from '@phosphor-icons/react/dist/csr/FilmStrip';
import { FloppyDiskIcon } from '@phosphor-icons/react/dist/csr/FloppyDisk';
import { QuestionIcon } from '@phosphor-icons/react/dist/csr/Question';
import { SignOutIcon } from '@phosphor-icons/react/dist/csr/SignOut';
import { useStore } from 'zustand';
import { isForInputMethod } from '#basics';
import { formatShortcut, labelWithShortcut, translate } from '#platform';
import { Button, IconButton, MenuButton, selectOnEntry, WayBack } from '#platform/ui';
import { FileItems } from '../menus/FileItems';
import { PhoneMenu } from '../menus/PhoneMenu';
import type { DesignShell } from './createDesignShell';
import styles from './DesignHeader.module.css';
import type { DesignSaveStatus } from './DesignShellState';
import { HistoryControls } from './HistoryControls';

/**
 * The two flags come from the parent, so that the header and the board are locked and released
 * together.
 */
interface DesignHeaderProps {
  shell: DesignShell;
  /** The design is open, and nothing runs that everything waits for. */
  isIdle: boolean;
  /** Its page shows nothing. */
  isEmpty: boolean;
  /**
   * Opens the file input that the parent holds. The chosen files go from there to the shell and
   * don't come back here.
   */
  onChooseFiles(): void;
}

/** The design's name, whether it is saved, and all that concerns it as a whole. */
export function DesignHeader({ shell, isIdle, isEmpty, onChooseFiles }: DesignHeaderProps) {
  // `isBusy` is read besides `isIdle` for the way back: while a design opens, or has failed to,
  // `isIdle` is false, yet one can still leave. Only a running action blocks that.
  const { editor, title, saveStatus, isBusy } = useStore(shell.store);
  const status = translate(statusTexts[saveStatus]);
  // Gathered once and spread into both `FileItems` and `PhoneMenu`, so that the two can't drift
  // apart.
  const files = { shell, isEmpty, onChooseFiles };
  return (
    <header className={styles.header}>
      <WayBack label={translate('Назад к дизайнам')} disabled={isBusy} onClick={shell.close}>
        <SignOutIcon className={styles.back} />
      </WayBack>
      <input
        aria-label={translate('Название дизайна')}
        className={styles.title}
        maxLength={100}
        disabled={!isIdle}
        value={title}
        onChange={({ target }) => shell.setTitle(target.value)}
        onKeyDown={({ key, nativeEvent, currentTarget }) => {
          // Each keystroke was already handed to `setTitle`, so Enter only has to leave the field.
          // An Enter that confirms a word in an input method must not, or typing in such a
          // language would break off halfway.
          if (key === 'Enter' && !isForInputMethod(nativeEvent)) currentTarget.blur();
        }}
        {...selectOnEntry}
      />
      {/* People who hear the page would be told of each edit three times. A failure is told with its reason. */}
      <small>{status}</small>
      <span className={styles.space} />
      <div className={styles.desk}>
        <IconButton label={labelWithShortcut('Сохранить', 'Mod+S')} disabled={!isIdle} onClick={shell.save}>
          <FloppyDiskIcon weight={saveStatus === 'saved' ? 'regular' : 'fill'} />
        </IconButton>
        <Button
          kind="quiet"
          icon={<CommandIcon />}
          title={labelWithShortcut('Палитра супер-команд', 'Mod+K')}
          disabled={!isIdle}
          onClick={() => shell.togglePalette('commands')}
        >
          {translate('Команды')} <small>{formatShortcut('Mod+K')}</small>
        </Button>
        <IconButton
          label={labelWithShortcut('Горячие клавиши', '?')}
          disabled={!isIdle}
          onClick={() => shell.togglePalette('shortcuts')}
        >
          <QuestionIcon />
        </IconButton>
        <MenuButton
          label={translate('Импорт и экспорт')}
          button={(opener) => (
            <Button kind="quiet" icon={<ArrowsDownUpIcon />} disabled={!isIdle} {...opener}>
              {translate('Импорт и экспорт')}
              <CaretDownIcon size={12} />
            </Button>
          )}
        >
          {(closing) => <FileItems {...files} closing={closing} />}
        </MenuButton>
      </div>
      {editor && <HistoryControls shell={shell} editor={editor} className={styles.phone} />}
      <Button
        kind="main"
        className={styles.animate}
        icon={<FilmStripIcon weight="fill" />}
        busy={isBusy}
        disabled={!isIdle || isEmpty}
        onClick={shell.animate}
      >
        <span className={styles.word}>{translate('Анимировать')}</span>
      </Button>
      <PhoneMenu {...files} className={styles.phone} editor={isIdle ? editor : null} status={status} />
    </header>
  );
}

/**
 * The type demands a text for each status, so a new status without one doesn't compile. The texts
 * are stored untranslated and go through `translate` at each render: `dirty` gives 'Есть
 * изменения' in the user's language.
 */
const statusTexts: Record<DesignSaveStatus, string> = {
  saved: 'Сохранено',
  dirty: 'Есть изменения',
  saving: 'Сохранение…',
  error: 'Ошибка сохранения',
};
