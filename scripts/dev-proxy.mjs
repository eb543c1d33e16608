const target = process.env.BACK_END;

/** The paths that `npm run dev` passes on to the local back end. */
export default {
  '/api': { target },
  '/chat-api': { target },
  '/local': { target, ws: true },
  '/storage': { target },
  '/partner-marketplace': { target },
};
