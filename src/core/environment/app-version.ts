/** Sent with every request to the back end and shown in the menu. */
export { version as APP_VERSION } from '../../../package.json';
