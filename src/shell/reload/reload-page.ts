import { Component } from '@angular/core';

/** An empty page. The page that is opened after it is made anew. */
@Component({ selector: 'app-reload-page', template: '' })
export class ReloadPage {}
