/*
 * Lets the user write a comment anchored to what the editor shows now. The place comes from the
 * context store, and commentAnchor combines it with the two boxes and the optional end at each
 * render, so the anchor moves with the editor until the form is submitted. Without an anchor the
 * end field is marked invalid and the button is disabled.
 */
import { useState } from 'react';
import { useStore } from 'zustand';
import { ticksPerFrame } from '#collaboration/document';
import { translate } from '#platform';
import { Button, CheckBox, TextArea, TextField } from '#platform/ui';
import { formatTickTime } from '../formatTickTime';
import { usePanel } from '../panel/usePanel';
import { usePanelControls } from '../panel/usePanelControls';
import styles from './CommentsTab.module.css';
import { commentAnchor } from './commentAnchor';
import { useUnsentText } from './useUnsentText';

/** A new comment on the moment, the layer and the key that the editor shows. */
export function CommentForm() {
  const { context } = usePanel();
  const place = useStore(context);
  const { run, isDisabled } = usePanelControls();
  const { text, setText, noteSent } = useUnsentText('project');
  const [end, setEnd] = useState('');
  // Both choices last while their boxes are hidden: unticking the layer hides the key's box, and
  // ticking it again brings the key's earlier choice back.
  const [onLayer, setOnLayer] = useState(true);
  const [onKey, setOnKey] = useState(true);
  const anchor = commentAnchor(place, { onLayer, onKey, end });
  // The place's time is in seconds. Multiplied by this, rounded and divided again, it becomes the
  // nearest moment on a whole tick, the least end that the field offers. The field steps by
  // frames: 0.04 seconds at 25 fps.
  const ticksPerSecond = place.fps * ticksPerFrame;
  return (
    <form
      className={styles.form}
      noValidate
      onSubmit={(event) => {
        event.preventDefault();
        const sent = text.trim();
        // noValidate keeps the browser from checking required, min and step, so a blank text or a
        // missing anchor has to be turned away here.
        if (!anchor || !sent) return;
        // The fields are left alone until the callback, and then only the sent text is taken out:
        // "Быстрее" sent and " и выше" typed meanwhile leaves "и выше".
        run({ type: 'comment.add', text: sent, anchor }, () => {
          noteSent(sent);
          setEnd('');
        });
      }}
    >
      <TextArea
        label={translate('Комментарий к текущему моменту')}
        required
        maxLength={4000}
        rows={3}
        placeholder={translate('Что стоит изменить?')}
        value={text}
        onChange={({ target }) => setText(target.value)}
      />
      <div className={styles.anchor}>
        <time>{formatTickTime(place.time, 1)}</time>
        {place.layerId && (
          <CheckBox checked={onLayer} onChange={setOnLayer}>
            {translate('Выбранный слой')}
          </CheckBox>
        )}
        {place.layerId && place.keyframeId && onLayer && (
          <CheckBox checked={onKey} onChange={setOnKey}>
            {translate('Выбранный ключ')}
          </CheckBox>
        )}
      </div>
      <div className={styles.send}>
        <TextField
          label={translate('Конец интервала, секунд (необязательно)')}
          type="number"
          inputMode="decimal"
          min={Math.round(place.time * ticksPerSecond) / ticksPerSecond}
          step={1 / place.fps}
          aria-invalid={!anchor}
          value={end}
          onChange={({ target }) => setEnd(target.value)}
        />
        <Button type="submit" kind="main" disabled={isDisabled || !text.trim() || !anchor}>
          {translate('Добавить комментарий')}
        </Button>
      </div>
    </form>
  );
}
