/** The namespace `editor` of a language's table alone. */
declare module '*?editor' {
  const texts: import('./editorTexts').EditorTexts;
  export default texts;
}
