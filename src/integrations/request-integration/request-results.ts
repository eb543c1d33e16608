/** The texts of the success page after a request for an integration. */
export const REQUEST_RESULTS = {
  requested: {
    header: 'Integration Requested',
    body: 'VESK Concierge will reach out in the next 1 business day to help set up your integration.',
    buttonText: 'Ok',
  },
  'already requested': {
    header: 'Integration Already Requested',
    body: 'You already requested to add this integration so our Concierge will reach out to you. Please reach out with any questions.',
    buttonText: 'Ok',
  },
};
