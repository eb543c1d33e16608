/** Written into the code by `npm run build`, from `package.json`. */
declare const VESK_VERSION: string | undefined;

export const APP_VERSION = typeof VESK_VERSION === 'undefined' ? 'development' : VESK_VERSION;
