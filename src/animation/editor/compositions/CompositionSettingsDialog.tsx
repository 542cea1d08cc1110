/*
 * Shows the settings of the edited composition as a form and writes them back as one edit on
 * submit. The fields come from the live view with the user's own changes laid over them. Numbers
 * stay text until readDraft turns them into the settings that applyCompositionSettings takes.
 * Whether layers are fitted and times are stretched is kept beside the draft, as it tells how to
 * apply the settings and isn't one of them.
 */
import { type FormEvent, useEffect, useRef, useState } from 'react';
import { type AnimationProject, compositionSeconds } from '#animation/document';
import { translate } from '#platform';
import { Button, CheckBox, ColorField, DialogActions, ModalDialog, SelectField, TextField } from '#platform/ui';
import { useEditor } from '../useEditor';
import { applyCompositionSettings, type CompositionSettings } from './applyCompositionSettings';
import styles from './CompositionSettingsDialog.module.css';

/** The name, size, time and background of the edited composition. What the user doesn't touch stays as others may change it meanwhile. */
export function CompositionSettingsDialog() {
  const { document, screen, store } = useEditor();
  const view = useEditor((state) => state.view);
  const [touched, setTouched] = useState<Partial<Draft>>({});
  // What was touched must come last. With a view of 1080 × 1920 and a touched width of '540' the
  // form shows 540 × 1920, and a height changed elsewhere still comes through.
  const draft = { ...draftOf(view), ...touched };
  const [fitsLayers, setFitsLayers] = useState(false);
  const [isStretched, setIsStretched] = useState(true);
  // Compares numbers, as the draft holds text: '1080' and 1080 are the same size.
  const isResized = Number(draft.width) !== view.width || Number(draft.height) !== view.height;
  const titleField = useRef<HTMLInputElement>(null);
  // Keeps the id from the first render. If another composition is opened meanwhile, the sheet
  // closes, or else the draft would go to the wrong one.
  const [compositionId] = useState(() => store.getState().compositionId);
  const isStillOpen = useEditor((state) => state.compositionId === compositionId);
  useEffect(() => {
    if (!isStillOpen) screen.closeSheet();
  }, [isStillOpen, screen]);
  useEffect(() => {
    // Whoever pressed the title types a new one. A phone would cover the dialog with its keyboard.
    if (matchMedia('(pointer: fine)').matches) titleField.current?.focus();
  }, []);
  const change = (changes: Partial<Draft>) => setTouched((before) => ({ ...before, ...changes }));
  const isTransparent = draft.background === 'transparent';
  // The set drops a repeated rate and the sort puts an unusual one in its place: a view of 25 FPS
  // offers 24, 25, 30 and 60.
  const rates = [...new Set([view.fps, 24, 30, 60])].sort((a, b) => a - b);

  // Fills in the fields without submitting, so the user may still alter them.
  function chooseTelegram(): void {
    change(telegramFormat);
    // A sticker shall show what the larger canvas did.
    setFitsLayers(true);
  }

  function apply(event: FormEvent): void {
    event.preventDefault();
    // Read on submit rather than taken from the render, so that the old title, the project and the
    // playhead are the current ones.
    const now = store.getState();
    const settings = readDraft(draft, now.view.title);
    // isResized matters even though the checkbox hides without it: fitsLayers may still be true
    // from before the old size was typed in again.
    const resize = (view: AnimationProject) =>
      applyCompositionSettings(view, settings, isResized && fitsLayers, now.project, isStretched ? 'stretch' : 'stay');
    // Brings the playhead back into a shorter composition: from 5 s it goes to 3 when that is the
    // new duration. If the edit isn't done the playhead stays, but the sheet closes either way.
    if (document.edit({ label: 'Изменение композиции', change: resize }))
      store.setState({ time: Math.min(now.time, settings.duration) });
    screen.closeSheet();
  }

  return (
    <ModalDialog title={translate('Параметры композиции')} onClose={screen.closeSheet}>
      <form className={styles.form} onSubmit={apply}>
        <TextField
          ref={titleField}
          label={translate('Название проекта')}
          maxLength={100}
          value={draft.title}
          onFocus={({ target }) => target.select()}
          onChange={({ target }) => change({ title: target.value })}
        />
        <div className={styles.fields}>
          {sides.map(({ id, label }) => (
            <TextField
              key={id}
              label={translate(label)}
              type="number"
              required
              min={16}
              max={4096}
              value={draft[id]}
              onChange={({ target }) => change({ [id]: target.value })}
            />
          ))}
          <TextField
            label={translate('Длительность, с')}
            type="number"
            required
            min={compositionSeconds[0]}
            max={compositionSeconds[1]}
            // Imported compositions last any time; only a new duration keeps to tenths.
            step={Number(draft.duration) === view.duration ? 'any' : 0.1}
            value={draft.duration}
            onChange={({ target }) => change({ duration: target.value })}
          />
          <SelectField
            label="FPS"
            options={rates.map((id) => ({ id, name: String(id) }))}
            value={draft.fps}
            onChange={(fps) => change({ fps })}
          />
        </div>
        {isResized && view.layers.length > 0 && (
          <CheckBox checked={fitsLayers} onChange={setFitsLayers}>
            {translate('Уместить слои в новый размер')}
          </CheckBox>
        )}
        <CheckBox
          checked={isTransparent}
          onChange={(checked) => change({ background: checked ? 'transparent' : '#ffffff' })}
        >
          {translate('Прозрачный фон')}
        </CheckBox>
        {!isTransparent && (
          <ColorField
            label={translate('Цвет фона')}
            isNamed
            value={draft.background}
            onPreview={(background) => change({ background })}
          />
        )}
        <CheckBox checked={isStretched} onChange={setIsStretched}>
          {translate('Растягивать по времени')}
        </CheckBox>
        <p className={styles.note}>
          {translate(
            isStretched
              ? 'При изменении длительности ключи, начала и концы слоёв растягиваются пропорционально. Размер холста не меняет геометрию фигур.'
              : 'Всё сохраняет своё время, а готовые исчезновения остаются в конце слоёв. Что окажется за новым концом, обрезается. Размер холста не меняет геометрию фигур.',
          )}
        </p>
        <Button onClick={chooseTelegram}>{translate('Пресет Telegram: 512 × 512, 3 сек, 60 FPS')}</Button>
        <DialogActions>
          <Button kind="main" type="submit">
            {translate('Применить')}
          </Button>
        </DialogActions>
      </form>
    </ModalDialog>
  );
}

/** What stands in the fields; a number may be half typed. */
type Draft = Omit<CompositionSettings, NumberField> & Record<NumberField, string>;

/**
 * These are typed by hand, whereas fps comes from a list and can stay a number.
 */
type NumberField = 'width' | 'height' | 'duration';

const draftOf = ({ title, width, height, duration, fps, background }: AnimationProject): Draft => ({
  title,
  width: String(width),
  height: String(height),
  duration: String(duration),
  fps,
  background,
});

/**
 * A title of blanks gives way to the old one. An empty number would become 0 here, so the limits
 * on the fields have to hold back the submission first.
 */
function readDraft(draft: Draft, oldTitle: string): CompositionSettings {
  const { title, width, height, duration } = draft;
  return {
    ...draft,
    title: title.trim() || oldTitle,
    width: Number(width),
    height: Number(height),
    duration: Number(duration),
  };
}

/**
 * `as const` keeps the ids as 'width' and 'height' instead of string, which draft[id] needs to
 * type-check.
 */
const sides = [
  { id: 'width', label: 'Ширина' },
  { id: 'height', label: 'Высота' },
] as const;

/**
 * Holds text for the numbers, as the fields do, and no title, so the preset leaves the name alone.
 */
const telegramFormat = { width: '512', height: '512', duration: '3', fps: 60, background: 'transparent' };
