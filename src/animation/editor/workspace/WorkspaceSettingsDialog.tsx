/*
 * Builds the dialog for arranging the editor on this device. Values come from
 * useWorkspaceSettings, and the controls write straight back through workspaceSettings.update, so
 * there is no save step: a change redraws the open dialog. Sharing and fullscreen stand beside the
 * settings but don't go through that record.
 */
import { UsersThreeIcon } from '@phosphor-icons/react/dist/csr/UsersThree';
import { JellySlider } from '#animation/timeline/ui';
import { translate } from '#platform';
import { Button, ModalDialog, SelectField } from '#platform/ui';
import { canShare, shareOpenProject } from '../collaboration/shareOpenProject';
import { useEditor } from '../useEditor';
import { FullscreenButton } from './FullscreenButton';
import { useWorkspaceSettings } from './useWorkspaceSettings';
import { defaultWorkspaceSettings, workspaceSettings } from './WorkspaceSettings';
import styles from './WorkspaceSettingsDialog.module.css';

/** How the editor is arranged on this device. */
export function WorkspaceSettingsDialog() {
  const editor = useEditor();
  // Asked with a selector, so the sharing button below appears or goes with the answer of
  // canShare.
  const isSharable = useEditor(canShare);
  const { scrollSensitivity, layout } = useWorkspaceSettings();
  // The slider's value passes through Number because stored text such as '2' is dropped for the
  // default. The reset button hands over the whole default record, so it also puts back the
  // timeline height, which has no control here.
  return (
    <ModalDialog title={translate('Рабочее пространство')} onClose={editor.screen.closeSheet}>
      {isSharable && (
        <Button
          icon={<UsersThreeIcon />}
          onClick={() => {
            // Closing comes first, so that it can't hit a sheet that sharing might put up.
            editor.screen.closeSheet();
            shareOpenProject(editor);
          }}
        >
          {translate('Сделать совместным')}
        </Button>
      )}
      <label className={styles.speed}>
        <span>
          {translate('Скорость прокрутки кадров')} <output>{scrollSensitivity}×</output>
        </span>
        <JellySlider
          aria-label={translate('Скорость прокрутки кадров')}
          min={0.25}
          max={4}
          step={0.25}
          value={scrollSensitivity}
          formatValue={(value) => `${value}×`}
          onChange={({ target }) => workspaceSettings.update({ scrollSensitivity: Number(target.value) })}
        />
        <small>{translate('Меньше — точнее. Больше — быстрее перемещение по времени.')}</small>
      </label>
      <FullscreenButton />
      <SelectField
        label={translate('Расположение панелей')}
        options={layouts.map(({ id, name }) => ({ id, name: translate(name) }))}
        value={layout}
        onChange={(id) => workspaceSettings.update({ layout: id })}
      />
      <p className={styles.help}>
        {translate(
          'Проведите по шкале времени, чтобы сменить кадр. Разведите два пальца для точности. Выберите ключ касанием, затем потяните его.',
        )}
      </p>
      <Button kind="quiet" onClick={() => workspaceSettings.update(defaultWorkspaceSettings)}>
        {translate('Сбросить настройки рабочего пространства')}
      </Button>
    </ModalDialog>
  );
}

/**
 * Names stay in the source language and are translated at each drawing. The literal ids keep their
 * exact types for the layout setting.
 */
const layouts = [
  { id: 'auto', name: 'Автоматически по размеру окна' },
  { id: 'stacked', name: 'Таймлайн под холстом' },
] as const;
