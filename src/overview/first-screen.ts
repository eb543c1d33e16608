// The Overview's share of the main file; see `app/first-screen.ts`.
import './dashboard/dashboard-page';
import './property-overview-panel/property-overview-panel-component';
import './welcome/welcome-component';
