import { Component } from '@angular/core';

/** An empty page to pass through, so that the page that follows is made anew. */
@Component({ selector: 'app-reload-page', template: '' })
export class ReloadPage {}
