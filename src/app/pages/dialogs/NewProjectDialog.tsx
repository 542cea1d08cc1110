/*
 * Collects a title, a size, a duration, a frame rate and a background, and gives the finished
 * project to `onCreate`. A preset fills the number fields and the frame rate together; after that
 * each can still be changed by hand. The numbers stay text while they are edited and are converted
 * only on submit, which the browser lets through only when each field keeps its limits. The dialog
 * does not close itself after creating; that is left to whoever passed `onCreate`.
 */
import { DeviceMobileIcon } from '@phosphor-icons/react/dist/csr/DeviceMobile';
import { PlusIcon } from '@phosphor-icons/react/dist/csr/Plus';
import { SquareIcon } from '@phosphor-icons/react/dist/csr/Square';
import { StickerIcon } from '@phosphor-icons/react/dist/csr/Sticker';
import { type FormEvent, useEffect, useRef, useState } from 'react';
import { type AnimationProject, projectFormats } from '#animation/document';
import { translate } from '#platform';
import { Button, CheckBox, DialogActions, ListRow, ModalDialog, SelectField, TextField } from '#platform/ui';
import { newProject, type ProjectChoices } from '../../studio/projects/newProject';
import styles from './NewProjectDialog.module.css';

interface NewProjectDialogProps {
  onCreate(project: AnimationProject): void;
  onClose(): void;
}

/** Asks for the title and the format of a new project. The browser itself checks the fields and says what is wrong. */
export function NewProjectDialog({ onCreate, onClose }: NewProjectDialogProps) {
  // Translated once, on opening; from then on the title is the user's own text.
  const [title, setTitle] = useState(() => translate('Моя анимация'));
  // Marks the preset that was pressed last. It remains marked when the fields are then edited by
  // hand, since nothing compares their values with it.
  const [chosen, setChosen] = useState(presets[0]);
  const [numbers, setNumbers] = useState(() => textsOf(presets[0]));
  const [fps, setFps] = useState(presets[0].fps);
  const [transparent, setTransparent] = useState(true);
  const titleField = useRef<HTMLInputElement>(null);
  // Runs once, after the first render. The suggested title is selected as well as focused, so
  // typing replaces it and Enter accepts it.
  useEffect(() => {
    titleField.current?.focus();
    titleField.current?.select();
  }, []);

  // Title and background are left alone, so a preset can be tried at any time without losing them.
  function choose(preset: Preset): void {
    setChosen(preset);
    setNumbers(textsOf(preset));
    setFps(preset.fps);
  }

  function create(event: FormEvent): void {
    // Without this the browser would submit the form itself and load the page anew.
    event.preventDefault();
    const { width, height, duration } = numbers;
    // The fields are required and of type number, so no empty text arrives here, which `Number`
    // would turn into 0.
    const size = { width: Number(width), height: Number(height), duration: Number(duration) };
    onCreate(newProject({ title, ...size, fps, transparent }));
  }

  return (
    <ModalDialog title={translate('Новая анимация')} onClose={onClose}>
      <form className={styles.form} onSubmit={create}>
        <TextField
          ref={titleField}
          label={translate('Название')}
          maxLength={100}
          value={title}
          onChange={({ target }) => setTitle(target.value)}
        />
        <div className={styles.presets}>
          {presets.map((preset) => (
            <ListRow
              key={preset.name}
              icon={<preset.Icon />}
              note={`${preset.width} × ${preset.height} · ${preset.fps} FPS`}
              className={preset === chosen ? 'selected' : ''}
              {...(preset === chosen && { mark: 'chosen' })}
              aria-pressed={preset === chosen}
              data-tooltip="false"
              onClick={() => choose(preset)}
            >
              <b>{translate(preset.name)}</b>
            </ListRow>
          ))}
        </div>
        <div className={styles.fields}>
          {numberFields.map(({ name, label, ...limits }) => (
            <TextField
              key={name}
              type="number"
              required
              label={translate(label)}
              {...limits}
              value={numbers[name]}
              onChange={({ target }) => setNumbers({ ...numbers, [name]: target.value })}
            />
          ))}
          <SelectField
            label={translate('Частота кадров')}
            options={frameRates}
            value={fps}
            onChange={(id) => setFps(id)}
          />
        </div>
        <CheckBox checked={transparent} onChange={setTransparent}>
          {translate('Прозрачный фон')}
        </CheckBox>
        <DialogActions>
          <Button kind="main" type="submit" className={styles.create} icon={<PlusIcon weight="bold" />}>
            {translate('Создать проект')}
          </Button>
        </DialogActions>
      </form>
    </ModalDialog>
  );
}

interface Preset extends Pick<ProjectChoices, 'width' | 'height' | 'duration' | 'fps'> {
  name: string;
  Icon: typeof StickerIcon;
}

/**
 * The first one is the choice on opening. Presets are compared by identity, so the list must stay
 * one constant and not be rebuilt on render.
 */
const presets: readonly Preset[] = [
  { name: 'Telegram sticker', Icon: StickerIcon, ...projectFormats.sticker },
  { name: 'Social post', Icon: SquareIcon, ...projectFormats.post },
  { name: 'Story', Icon: DeviceMobileIcon, ...projectFormats.story },
];

/**
 * The names are the keys of the `numbers` state, and everything besides name and label goes to the
 * input as an attribute. Steps are counted from `min`: a duration may be 0.1, 0.2 and so on up to
 * 60, but 0.15 is refused.
 */
const numberFields = [
  { name: 'width', label: 'Ширина', min: 16, max: 4096, step: 1 },
  { name: 'height', label: 'Высота', min: 16, max: 4096, step: 1 },
  { name: 'duration', label: 'Длительность, с', min: 0.1, max: 60, step: 0.1 },
] as const;

/**
 * The ids stay numbers and only the names are text, so the chosen id can go straight into the
 * `fps` state.
 */
const frameRates = ([24, 30, 60] as const).map((id) => ({ id, name: String(id) }));

/** The numbers as their fields hold them, in which half a number may stand. */
function textsOf({ width, height, duration }: Preset) {
  return { width: String(width), height: String(height), duration: String(duration) };
}
