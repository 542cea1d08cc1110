/*
 * Shows the welcome page and turns the known providers into sign-in buttons. A click goes through
 * choice to signIn, which calls onLogin and keeps the chosen provider in local state until that
 * promise settles. The parent can also report a running sign-in or an error through props, and
 * those win over the local ones. While either source names a provider, the sign-in buttons and the
 * offline button are disabled.
 */
import { ArrowRightIcon } from '@phosphor-icons/react/dist/csr/ArrowRight';
import { EnvelopeSimpleIcon } from '@phosphor-icons/react/dist/csr/EnvelopeSimple';
import { PaperPlaneTiltIcon } from '@phosphor-icons/react/dist/csr/PaperPlaneTilt';
import { XIcon } from '@phosphor-icons/react/dist/csr/X';
import { type ReactNode, useId, useState } from 'react';
import { failureMessage, type Language, translate, uiLanguages } from '#platform';
import { BrandMark, Button, ErrorLine, IconButton, SelectField } from '#platform/ui';
import type { SignInProvider } from '../../studio/StudioState';
import { AppleIcon, GoogleIcon } from './ProviderIcons';
import { WelcomeArt } from './WelcomeArt';
import styles from './WelcomeScreen.module.css';
import { welcomeTexts } from './welcomeTexts';

interface WelcomeScreenProps {
  language: Language;
  onLanguage(language: Language): void;
  providers: SignInProviders;
  /** The server hasn't said yet which ways there are. */
  isAsking?: boolean;
  onLogin(provider: SignInProvider): Promise<void>;
  onContinue(): void;
  onClose?(): void;
  /** The way in which the user is being signed in. */
  busy: SignInProvider | null;
  /** Why the last sign-in failed. */
  error: string;
  /** The user wanted something that takes an account. */
  isNeeded?: boolean | undefined;
}

/** Which ways to sign in can be used now. */
export type SignInProviders = Record<SignInProvider, boolean>;

/** Says what the studio is for, and lets the user sign in or begin without an account. */
export function WelcomeScreen(props: WelcomeScreenProps) {
  const { language, onLanguage, providers, onLogin, onContinue, onClose, busy, error, isNeeded } = props;
  // A provider that is already on ends the uncertainty, even while the server is still being
  // asked. Otherwise a disabled button stands in, and the text about missing providers waits until
  // the asking is over.
  const isUnknown = props.isAsking === true && !Object.values(providers).includes(true);
  const [pending, setPending] = useState<SignInProvider | null>(null);
  const [ownError, setOwnError] = useState('');
  const headlineId = useId();
  const texts = welcomeTexts[language];
  // The local value covers the time until onLogin settles, whether or not the parent sets busy.
  // Null means that nothing runs.
  const running = busy ?? pending;
  // Only one of the two gets the main button: with both on, Telegram isn't offered. With neither,
  // this is 'telegram', whose flag is false, so no main button is drawn.
  const main = providers.email ? 'email' : 'telegram';
  const shownError = error || ownError;

  async function signIn(provider: SignInProvider): Promise<void> {
    setPending(provider);
    setOwnError('');
    // The catch turns a rejection into text, so the line below still runs and frees the buttons.
    // The old error was cleared first, so a retry doesn't show it beside the running sign-in.
    await onLogin(provider).catch((failure) => setOwnError(failureMessage(failure, texts.failure)));
    setPending(null);
  }

  // Builds the props that the provider buttons share. While email runs, the Apple button gets busy
  // false but disabled true, so just one button shows progress and no second sign-in can begin.
  // Apple and Google appear as a pair if either is on, and the missing one is disabled through its
  // flag here.
  const choice = (provider: SignInProvider, icon: ReactNode) => ({
    icon,
    busy: running === provider,
    disabled: running !== null || !providers[provider],
    onClick: () => signIn(provider),
  });

  return (
    <section lang={language} aria-labelledby={headlineId} className={styles.screen}>
      <header className={styles.header}>
        <BrandMark />
        <b>Frestovane</b>
        <SelectField
          aria-label={texts.language}
          options={uiLanguages}
          value={language}
          onChange={(id) => onLanguage(id)}
        />
        {onClose && (
          <IconButton label={texts.close} onClick={onClose}>
            <XIcon />
          </IconButton>
        )}
      </header>
      <div className={styles.art}>
        <WelcomeArt />
        <p>{[texts.vector, texts.keys, texts.together].join(' · ')}</p>
      </div>
      <div className={styles.content}>
        <h1 id={headlineId}>{texts.headline}</h1>
        <p className={styles.intro}>{texts.intro}</p>
        {isNeeded && <p className={styles.needed}>{texts.needed}</p>}
        {/* Keeps the place of what will stand there. */}
        {isUnknown && (
          <Button kind="main" disabled className={styles.coming}>
            {texts.email}
          </Button>
        )}
        {providers[main] && (
          <Button kind="main" {...choice(main, main === 'email' ? <EnvelopeSimpleIcon /> : <PaperPlaneTiltIcon />)}>
            {texts[main]}
            <ArrowRightIcon />
          </Button>
        )}
        {(providers.apple || providers.google) && (
          <div className={styles.others}>
            {(['apple', 'google'] as const).map((provider) => (
              <Button
                key={provider}
                {...choice(provider, provider === 'apple' ? <AppleIcon /> : <GoogleIcon />)}
                {...(!providers[provider] && { title: texts.unavailable })}
              >
                {texts[provider]}
              </Button>
            ))}
          </div>
        )}
        {shownError && <ErrorLine text={translate(shownError)} />}
        {!isUnknown && !Object.values(providers).includes(true) && <p role="status">{texts.noProviders}</p>}
        <Button disabled={running !== null} onClick={onContinue}>
          {texts.offline}
          <ArrowRightIcon />
        </Button>
        <p className={styles.note}>{texts.local}</p>
      </div>
    </section>
  );
}
