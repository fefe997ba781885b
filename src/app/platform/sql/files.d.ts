/** Files that are copied beside the app; importing them gives their address. */
declare module 'sql.js/dist/*' {
  const address: string;
  export default address;
}
