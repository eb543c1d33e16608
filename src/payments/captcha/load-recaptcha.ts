/// <reference types="grecaptcha" />
import { loadScript } from '~/core/util/load-script';

/** Loads the vendor's script when the first captcha needs it. */
export async function loadRecaptcha(): Promise<ReCaptchaV2.ReCaptcha> {
  await loadScript(
    'https://www.google.com/recaptcha/api.js?render=explicit',
    'The robot check could not be loaded.',
  );
  return new Promise((resolve) => grecaptcha.ready(() => resolve(grecaptcha)));
}
