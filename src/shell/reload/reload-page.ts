import { Component } from '@angular/core';

/** An empty page, opened for a moment so that the next page is made anew. */
@Component({ selector: 'app-reload-page', template: '' })
export class ReloadPage {}
