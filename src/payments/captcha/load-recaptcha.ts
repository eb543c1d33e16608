/// <reference types="grecaptcha" />
import { loadScript } from '~/core/util/load-script';

/** The vendor's script, fetched by the first captcha. */
export async function loadRecaptcha(): Promise<ReCaptchaV2.ReCaptcha> {
  await loadScript(
    'https://www.google.com/recaptcha/api.js?render=explicit',
    'The robot check could not be loaded.',
  );
  return new Promise((resolve) => grecaptcha.ready(() => resolve(grecaptcha)));
}
