/*
 * Keeps the user's consent to be counted in step with what the device has stored, and withdraws it
 * together with what was gathered. The box never shows a mere wish: `choose` stores it and reads
 * it back. `withdraw` goes through `choose` first and then waits for the server, and both controls
 * are disabled meanwhile.
 */
import { useEffect, useRef, useState } from 'react';
import { hasAnalyticsConsent, setAnalyticsConsent, translate, withdrawAnalytics } from '#platform';
import { CheckBox, DialogRows, ListRow } from '#platform/ui';
import styles from './SettingsDetail.module.css';

interface AnalyticsConsentSettingsProps {
  /** The server and the account that it is shown for. */
  identity: string;
  notify(text: string): void;
}

/** Lets the user be counted for the creators, or have it all forgotten. */
export function AnalyticsConsentSettings({ identity, notify }: AnalyticsConsentSettingsProps) {
  // The function itself is passed, so React reads the stored consent once, at the first render.
  const [isGiven, setGiven] = useState(hasAnalyticsConsent);
  const [isWithdrawing, setWithdrawing] = useState(false);
  // The identity on show now, or undefined once the component is gone. A running `withdraw` sees
  // it change, whereas its own `identity` stays that of the render it began in.
  const shownFor = useRef<string>(undefined);
  useEffect(() => {
    shownFor.current = identity;
    return () => {
      shownFor.current = undefined;
    };
  }, [identity]);

  function choose(wish: boolean): void {
    setAnalyticsConsent(wish);
    // A device that refuses to store the wish leaves it off.
    setGiven(hasAnalyticsConsent());
  }

  async function withdraw(): Promise<void> {
    // Consent goes off before the request, so it stays off even if the server can't be reached.
    choose(false);
    setWithdrawing(true);
    // Both outcomes become a text, so a failed request still gets to the lines that report it and
    // free the controls.
    const notice = await withdrawAnalytics().then(
      () => 'Статистика удалена на подключённом сервере',
      () => 'Сбор выключен. Удалить прежние события не удалось; подключитесь к серверу и повторите.',
    );
    // If it began for "a" and "b" is shown by now, the ref holds "b" and the notice is dropped, as
    // it would speak of another account.
    if (shownFor.current === identity) notify(notice);
    setWithdrawing(false);
  }

  return (
    <section className={styles.block}>
      <CheckBox checked={isGiven} disabled={isWithdrawing} onChange={choose}>
        {translate('Помогать авторам статистикой')}
      </CheckBox>
      <p>
        {translate(
          'Необязательно. Учитываются открытия и установки материалов комьюнити с ID аккаунта или случайным ID этого устройства. Авторы видят только счётчики. Выключено по умолчанию; отказ не ограничивает редактор.',
        )}
      </p>
      <DialogRows>
        <ListRow disabled={isWithdrawing} onClick={withdraw}>
          {translate('Выключить и удалить мою статистику')}
        </ListRow>
      </DialogRows>
    </section>
  );
}
