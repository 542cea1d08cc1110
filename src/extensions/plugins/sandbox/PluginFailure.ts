/** A run that ended with a text of the plugin's own, which may say anything. */
export class PluginFailure extends Error {}
