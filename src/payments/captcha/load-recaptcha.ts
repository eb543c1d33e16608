/// <reference types="grecaptcha" />

let library: Promise<ReCaptchaV2.ReCaptcha> | undefined;

/** The vendor's script, fetched by the first captcha. */
export function loadRecaptcha(): Promise<ReCaptchaV2.ReCaptcha> {
  return (library ??= new Promise((resolve, reject) => {
    const script = document.createElement('script');
    script.onload = () => grecaptcha.ready(() => resolve(grecaptcha));
    script.onerror = () => {
      library = undefined;
      script.remove();
      reject(new Error('The robot check could not be loaded.'));
    };
    script.src = 'https://www.google.com/recaptcha/api.js?render=explicit';
    document.head.append(script);
  }));
}
