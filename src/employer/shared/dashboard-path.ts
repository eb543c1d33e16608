export const EMPLOYER_DASHBOARD = 'employer-dashboard/employer-dashboard';
