/** All rows in the folder of the module that asks, by language. */
declare module 'virtual:texts' {
  const rows: import('./translationTable').RoomTexts;
  export default rows;
}
