/**
 * What the studio's parts and the host shell tell each other through the window, and what comes along.
 * Nobody has checked yet what the shell sends. Inside a room its parts call one another instead.
 */
export interface StudioEvents {
  /** The shell is there, comes back to the front, or goes back. */
  'brindlarc-native-ready': unknown;
  'brindlarc-native-active': unknown;
  'brindlarc-back': unknown;
  /** The answer to an operation of the shell. */
  'brindlarc-native-result': unknown;
  'brindlarc-chrome-action': unknown;
  'brindlarc-chrome-import': unknown;
  'brindlarc-content-action': unknown;
  'brindlarc-community-search': unknown;
  /** A control of the shell is about to do something, and whatever is in the user's hand ends before. */
  'brindlarc-native-control-activate': unknown;
  'brindlarc-fullscreen-changed': unknown;
  'brindlarc-auth-changed': unknown;
  'brindlarc-auth-error': unknown;
  'brindlarc-open-plugin': unknown;

  /** Everything shall be saved now. With any detail also what is being typed; whoever gives an `id` hears of the end by "brindlarc-flush-result". */
  'brindlarc-flush-request': unknown;
  'brindlarc-flush-result': { id: string; ok: boolean; error?: string };

  /** The built page couldn't load a part of itself. */
  'vite:preloadError': unknown;

  /** Something came that only a newer studio understands, and the server has one. */
  'frestovane-outdated': undefined;

  /** What is open gives way, or the page ends: what is typed and drawn is kept, and what is being dragged goes back. */
  'frestovane-leave': undefined;

  /** Whoever saves by hand wants their work on the server at once. */
  'frestovane-save-by-hand': undefined;
  /** The server has all that this device holds of a project. */
  'brindlarc-project-uploaded': { projectId: string };
  /** It hasn't, for this reason; the device keeps everything. */
  'frestovane-upload-failed': { projectId: string; failure: unknown };

  /** An earlier page has left edits of a work with this title, for which the device has no room. */
  'frestovane-edits-wait': { title: string };

  /** What another window made of the open project is about to show. Whoever has something in the hand prevents that until they let go. */
  'frestovane-takeover': undefined;

  'brindlarc-editor-back': undefined;
  /** What lies over the canvas closes, and whoever did so prevents the rest. */
  'frestovane-step-back': undefined;
  'brindlarc-import-svg': { text: string };
  'brindlarc-import-files': { files: File[] };
  'brindlarc-open-kits': undefined;
  'brindlarc-plugins-changed': undefined;
  'frestovane-editor-plugins-changed': undefined;
  'frestovane-plugin-age-changed': undefined;
  'frestovane-vector-kits-changed': undefined;

  /** The editor takes back what panels hold in the user's hand. */
  'brindlarc-editor-gesture-cancel': { projectId: string };
  'brindlarc-graph-cancel': undefined;
  'brindlarc-fill-cancel': undefined;
  /** The timeline shall show certain properties of the selected layer, by their names. */
  'brindlarc:timeline-reveal': { properties?: readonly string[]; animatedOnly: boolean; additive: boolean };
  'brindlarc-curve-clipboard': undefined;
}

/** Tells everybody who listens. False when one of them has taken over what would come next. */
export function fire<Name extends keyof StudioEvents>(
  events: EventTarget,
  name: Name,
  ...[detail]: undefined extends StudioEvents[Name] ? [detail?: StudioEvents[Name]] : [detail: StudioEvents[Name]]
): boolean {
  return events.dispatchEvent(new CustomEvent<unknown>(name, { detail, cancelable: true }));
}

type Reactions = {
  [Name in keyof WindowEvents]?: (event: WindowEvents[Name]) => unknown;
};

type WindowEvents = { [Name in keyof StudioEvents]: CustomEvent<StudioEvents[Name]> } & WindowEventMap &
  Pick<DocumentEventMap, 'visibilitychange'> &
  Record<'copy' | 'cut' | 'paste', ClipboardEvent>;

/** Reacts to the window's events, its own and the studio's, with `isFirst` before everybody else. The result ends that. */
export function listen(events: EventTarget, reactions: Reactions, isFirst = false): () => void {
  // Node knows only this form when it removes a listener.
  const options = { capture: isFirst };
  const listeners = Object.entries(reactions) as [string, (event: Event) => void][]; // each gets the event of its name
  for (const [name, react] of listeners) events.addEventListener(name, react, options);
  return () => {
    for (const [name, react] of listeners) events.removeEventListener(name, react, options);
  };
}

/** The fields of an event's detail; none when it carries something else. */
export function detailOf({ detail }: Pick<CustomEvent<unknown>, 'detail'>): Record<string, unknown> {
  return typeof detail === 'object' && detail !== null ? { ...detail } : {};
}
