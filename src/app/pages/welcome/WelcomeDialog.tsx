import { translate, updatePreferences } from '#platform';
import { Button, ModalDialog, usePreferences } from '#platform/ui';
import { useStudio } from '../../studio/useStudio';
import styles from './WelcomeDialog.module.css';
import { WelcomeScreen } from './WelcomeScreen';

/** The welcome screen above the pages, for the first visit and whenever the user asks to sign in. */
export function WelcomeDialog() {
  const { account } = useStudio();
  const { language } = usePreferences();
  const serverConfig = useStudio((state) => state.serverConfig);
  const isAsking = useStudio((state) => state.completedGeneration === 0);
  const signIn = useStudio((state) => state.signIn);
  // The first visit may begin with an invitation, which waits below the welcome.
  const isInvited = useStudio(({ overlays }) => !!overlays.roomLibrary?.invitation);
  return (
    <ModalDialog
      title={translate('Ваше пространство в Frestovane')}
      className={`vux-welcome-overlay ${styles.dialog}`}
      onClose={account.closeWelcome}
    >
      <WelcomeScreen
        language={language}
        onLanguage={(chosen) => updatePreferences({ language: chosen })}
        providers={account.signInProviders(serverConfig)}
        isAsking={isAsking}
        busy={signIn.provider}
        error={signIn.error}
        isNeeded={signIn.isNeeded || isInvited}
        onLogin={account.onLogin}
        onContinue={account.closeWelcome}
        onClose={account.closeWelcome}
      />
      <Button kind="quiet" className={styles.connection} onClick={account.openConnectionSettings}>
        {translate('Настройки подключения')}
      </Button>
    </ModalDialog>
  );
}
