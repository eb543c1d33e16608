import { bootstrapApplication } from '@angular/platform-browser';
import { AppComponent } from '~/app/app-component';
import { appConfig } from '~/app/app-config';
import '~/app/first-screen';
import { currentAddress } from '~/app/old-address';
import { ErrorReporting } from '~/core/analytics/error-reporting';
import { ignoreStrayPresses } from '~/core/window/stray-press';

const address = currentAddress(location);
if (address) history.replaceState(history.state, '', address);

ignoreStrayPresses();

bootstrapApplication(AppComponent, appConfig).catch((error: unknown) => {
  console.error(error);
  new ErrorReporting().error(error);
  document.body.textContent = 'The application could not be started. Please reload the page.';
});
