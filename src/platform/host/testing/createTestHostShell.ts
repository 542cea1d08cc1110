import type {
  HostBridge,
  HostBrowserAuth,
  HostCapabilities,
  HostMessages,
  HostPreferences,
  HostWindow,
  NativeResult,
} from '../HostShell';

/**
 * How the shell answers an operation: a promise answers late, anything else before the method has returned, and `silence` never.
 * What the answer leaves out is a success of that operation.
 */
export type TestHostReply = (...args: unknown[]) => Partial<NativeResult> | Promise<Partial<NativeResult>>;

export const silence: TestHostReply = () => new Promise(() => {});

export interface TestHostShell {
  /** Every call since the start. */
  readonly calls: { operation: string; args: unknown[]; id: string }[];
  /** The replies by operation; an operation without one succeeds late. They may change at any time. */
  replies: Record<string, TestHostReply>;
  /** Tells the page something by an event of its window. */
  send(event: string, detail?: unknown): void;
  /** Puts new objects in the place of the old, as after the shell was loaded again. */
  install(): void;
  /** Takes the shell off the page. */
  remove(): void;
}

export interface TestHostShellOptions {
  platform?: string;
  /** The flags of all its objects. */
  capabilities?: HostCapabilities;
  /** The objects that it puts on the page; the bridge alone when absent. */
  objects?: readonly (keyof TestHostObjects)[];
  replies?: Record<string, TestHostReply>;
}

/** A host shell for tests, in a page as well as in Node. */
export function createTestHostShell(options: TestHostShellOptions = {}): TestHostShell {
  const { platform = 'ios', capabilities = {}, objects = ['BrindlarcNative'] } = options;
  const page = globalThis as unknown as Partial<TestHostObjects> & { window?: EventTarget };
  const ownWindow = page.window ? undefined : new EventTarget();
  let lastId = 0;

  function send(event: string, detail?: unknown) {
    page.window?.dispatchEvent(new CustomEvent(event, { detail }));
  }

  function perform(operation: string, args: unknown[], id = `operation-${++lastId}`, answersAs = operation): string {
    shell.calls.push({ operation, args, id });
    const answer = (result: Partial<NativeResult>) =>
      send('brindlarc-native-result', { id, operation: answersAs, ok: true, ...result });
    const reply = (shell.replies[operation] ?? succeedLate)(...args);
    if (reply instanceof Promise) reply.then(answer);
    else answer(reply);
    return id;
  }

  /** A method that is answered under an id of the shell's own. */
  const answered =
    (operation: string) =>
    (...args: unknown[]) =>
      perform(operation, args);

  /** A method that is only noted. */
  const noted =
    (operation: string) =>
    (...args: unknown[]) => {
      shell.calls.push({ operation, args, id: '' });
    };

  const createObjects = (): TestHostObjects => ({
    BrindlarcNative: {
      platform,
      capabilities,
      saveFile: answered('saveFile'),
      configureBackend: answered('configureBackend'),
      apiRequest: answered('apiRequest'),
      beginLogin: answered('beginLogin'),
      beginAppleLogin: answered('beginAppleLogin'),
      beginGoogleLogin: answered('beginGoogleLogin'),
      setPreferences: answered('setPreferences'),
      presentNewProject: answered('presentNewProject'),
      presentMainMenu: answered('presentMainMenu'),
      presentCreatorProfile: answered('presentCreatorProfile'),
      presentCreatorStats: answered('presentCreatorStats'),
      startVideo: (...args) => perform('startVideo', args, args[0]),
      addVideoFrame: (...args) => perform('addVideoFrame', args, args[0]),
      finishVideo: (...args) => perform('finishVideo', args, args[0], 'saveFile'),
      cancelVideo: noted('cancelVideo'),
      openExternal: noted('openExternal'),
      updateChrome: noted('updateChrome'),
    },
    BrindlarcPreferences: { capabilities, setPreferences: answered('setPreferences') },
    BrindlarcBrowserAuth: { capabilities, openBrowserSignIn: answered('openBrowserSignIn') },
    BrindlarcWindow: {
      isFullscreen: false,
      capabilities,
      setFullscreen(on) {
        noted('setFullscreen')(on);
        this.isFullscreen = on;
        send('brindlarc-fullscreen-changed');
      },
    },
    webkit: { messageHandlers: { brindlarc: { postMessage: noted('postMessage') } } },
  });

  const shell: TestHostShell = {
    calls: [],
    replies: { ...options.replies },
    send,
    install() {
      if (ownWindow) page.window = ownWindow;
      const created = createObjects();
      for (const name of objects) Object.assign(page, { [name]: created[name] });
    },
    remove() {
      for (const name of objects) delete page[name];
      if (ownWindow) delete page.window;
    },
  };
  shell.install();
  return shell;
}

interface TestHostObjects {
  BrindlarcNative: Required<HostBridge>;
  BrindlarcPreferences: Required<HostPreferences>;
  BrindlarcBrowserAuth: Required<HostBrowserAuth>;
  BrindlarcWindow: Required<Omit<HostWindow, 'build_fig_file'>>;
  webkit: { messageHandlers: { brindlarc: HostMessages } };
}

const succeedLate: TestHostReply = () => Promise.resolve({});
